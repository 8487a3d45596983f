namespace Whale.Engine;

/// <summary>
/// A fragment shader that fills a rectangle. Its GLSL code must contain a function <c>vec4 color(vec2 at)</c>, which returns the colour at
/// a position. Positions are in the node's local space, unless the <see cref="Painter"/> gets a matrix that converts them. Uniforms of the
/// types <c>float</c> and <c>vec4</c> are set by name. Before the shader gets a <c>vec4</c>, which is a colour, it is multiplied by the
/// <see cref="Drawable.Tint"/>, and its alpha is premultiplied.
/// </summary>
public sealed class Shader(string code)
{
    /// <summary>The fragment shader, to which <see cref="ShaderProgram"/> adds only the version of GLSL.</summary>
    internal string Code { get; } = $$"""
        in vec2 at;
        out vec4 pixel;

        {{code}}

        void main()
        {
            pixel = color(at);
        }
        """;

    internal Dictionary<string, float> Numbers { get; } = [];
    internal Dictionary<string, Color> Colors { get; } = [];

    /// <summary>Whether the shader's output is opaque, so that it can be drawn without blending.</summary>
    public bool IsOpaque { get; set; }

    public void Set(string name, float number) => Numbers[name] = number;
    public void Set(string name, Color color) => Colors[name] = color;
}

namespace Whale.Engine;

/// <summary>
/// Draws a rectangle by GLSL code that contains a function <c>vec4 color(vec2 at)</c>. Uniforms of the types <c>float</c> and <c>vec4</c>
/// are set by name. The shader gets colours as they are shown: tinted, for one eye or both, and with premultiplied alpha.
/// </summary>
public sealed class Shader(string code)
{
    /// <summary>The complete fragment shader.</summary>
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

    /// <summary>Whether the result is opaque, so that it can be drawn faster.</summary>
    public bool IsSolid { get; set; }

    public void Set(string name, float number) => Numbers[name] = number;
    public void Set(string name, Color color) => Colors[name] = color;
}

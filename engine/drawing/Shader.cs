namespace Whale.Engine;

/// <summary>
/// Paints a rectangle pixel by pixel. Its code is GLSL with a function <c>vec4 color(vec2 at)</c>; what that declares as
/// <c>uniform float</c> or <c>uniform vec4</c> is set by name. Colours reach it as they are shown: tinted, for one eye or both,
/// and multiplied by their opacity.
/// </summary>
public sealed class Shader(string code)
{
    /// <summary>The whole program for the card's pixels.</summary>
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

    /// <summary>Whether nothing can be seen through it, so that it is drawn quicker.</summary>
    public bool IsSolid { get; set; }

    public void Set(string name, float number) => Numbers[name] = number;
    public void Set(string name, Color color) => Colors[name] = color;
}

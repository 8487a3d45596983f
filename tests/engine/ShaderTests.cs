namespace Whale.Tests.Engine;

public class ShaderTests
{
    [Fact]
    public void A_shader_uses_the_numbers_and_colours_that_were_set()
    {
        var play = Play.Scene(root => root.AddChild("Front").Add(new Canvas()).Node.AddChild("Water").Add(new Water { Size = new(400) }));
        var screenshot = play.Screenshot();
        Assert.Equal(new Color(0, 0, 1), screenshot[1250, 540]);
        Assert.Equal(new Color(0, 0, 1), screenshot[1001, 341]);
        Assert.NotEqual(new Color(0, 0, 1), screenshot[1350, 540]);
    }

    [Fact]
    public void A_shader_that_doesnt_compile_is_logged()
    {
        var play = Play.Scene(root => root.AddChild("Broken").Add(new Broken()));
        Assert.Contains("colour(", Assert.Throws<LoggedError>(play.Screenshot).Message);
    }

    /// <summary>Uses a shader to paint the left part of its area blue.</summary>
    sealed class Water : Drawable
    {
        static readonly Shader Tide = new("""
            uniform vec4 water;
            uniform float tide;
            vec4 color(vec2 at) { return at.x < tide ? water : vec4(0); }
            """);

        protected override void Draw(Painter painter)
        {
            Tide.Set("water", new Color(0, 0, 1));
            Tide.Set("tide", 100);
            painter.Draw(Tide, Area);
        }
    }

    sealed class Broken : Drawable
    {
        static readonly Shader Typo = new("vec4 colour(vec2 at) { return vec4(1); }");

        protected override void Draw(Painter painter) => painter.Draw(Typo, Area);
    }
}

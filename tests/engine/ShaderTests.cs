namespace Whale.Tests.Engine;

public class ShaderTests
{
    static readonly Color Blue = new(0, 0, 1);

    [Fact]
    public void A_shader_uses_the_numbers_and_colours_that_were_set()
    {
        // On a canvas, the shader measures in pixels of the screenshot, from the centre of the drawable.
        var play = Play.Scene(root => root.AddChild("Front").Add(new Canvas()).Node.AddChild("Water").Add(new Water { Size = new(400) }));
        var screenshot = play.Screenshot();
        Assert.Equal(Blue, screenshot[ScreenshotCenter.X - 199, ScreenshotCenter.Y - 199]); // the upper left corner
        Assert.Equal(Blue, screenshot[ScreenshotCenter.X + 50, ScreenshotCenter.Y]);
        Assert.NotEqual(Blue, screenshot[ScreenshotCenter.X + 150, ScreenshotCenter.Y]);
    }

    /// <summary>Uses a shader to paint everything blue, up to a vertical edge 100 points to the right of the centre.</summary>
    sealed class Water : Drawable
    {
        static readonly Shader WaterShader = new("""
            uniform vec4 water;
            uniform float edge;
            vec4 color(vec2 at) { return at.x < edge ? water : vec4(0); }
            """);

        protected override void Draw(Painter painter)
        {
            WaterShader.Set("water", Blue);
            WaterShader.Set("edge", 100);
            painter.Draw(WaterShader, Area);
        }
    }

    [Fact]
    public void A_shader_that_doesnt_compile_is_logged()
    {
        var play = Play.Scene(root => root.AddChild("Faulty").Add(new Faulty()));
        var error = Assert.Throws<LoggedError>(play.Screenshot);
        Assert.Contains("colour(", error.Message);
    }

    sealed class Faulty : Drawable
    {
        /// <summary>The function has the wrong name.</summary>
        static readonly Shader FaultyShader = new("vec4 colour(vec2 at) { return vec4(1); }");

        protected override void Draw(Painter painter) => painter.Draw(FaultyShader, Area);
    }
}

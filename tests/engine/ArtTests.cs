namespace Whale.Tests.Engine;

/// <summary>Tests that art made from formulas or pixels has exactly the right colours.</summary>
public class ArtTests
{
    static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    [Fact]
    public void The_error_for_a_missing_icon_suggests_similar_ones() =>
        Assert.Contains("\"red-apple\"", Assert.Throws<LoggedError>(Play.Scene(_ => Picture(Art.Emoji("apple"), 100)).Screenshot).Message);

    /// <summary>The picture is 60.5 pixels wide, so that the test also covers rounding to whole pixels.</summary>
    [Theory]
    [InlineData(Eye.Both)]
    [InlineData(Eye.Left)]
    public void A_formula_sets_the_exact_grey_of_each_pixel(Eye eye)
    {
        const float Side = 60.5f;
        static float Wave(float x, float y)
        {
            var (right, down) = (x - Side / 2, y - Side / 2);
            return 0.5f + 0.5f * MathF.Exp(-(right * right + down * down) / 200) * MathF.Cos(right * 0.94f);
        }
        var patch = Art.Formula(Side, Side, (x, y) => Wave(x, y) is var light ? new(light, light, light) : default);
        var screenshot = Play.Scene(root =>
        {
            root.Add(new Camera { Background = Grey });
            root.AddChild("Front").Add(new Canvas()).Node.AddChild("Patch").Add(new Picture { Art = patch, Size = patch.Size, Eye = eye });
        }).Screenshot();

        for (var y = 0; y < 60; y++)
        {
            for (var x = 0; x < 60; x++)
            {
                var (seen, wanted) = (screenshot[1170 + x, 510 + y], Wave((x + 0.5f) * Side / 60, (y + 0.5f) * Side / 60));
                Assert.Equal(wanted, seen.B, 0.003f);
                Assert.Equal(eye == Eye.Both ? wanted : Grey.R, seen.R, 0.003f);
            }
        }
    }

    [Fact]
    public void Enlarged_pixels_are_sharp_or_blended_as_chosen()
    {
        static Color Check(int x, int y) => (x + y) % 2 == 0 ? Color.Black : Color.White;
        var screenshot = Play.Scene(root =>
        {
            var canvas = root.AddChild("Front").Add(new Canvas()).Node;
            canvas.AddChild("Sharp").Add(new Picture { Art = Art.Pixels(5, 5, Check), Size = new(200) });
            canvas.AddChild("Smooth").Add(new Picture { Art = Art.Pixels(5, 5, Check, isSmooth: true), Size = new(200) }).Node.LocalPosition2D = new(300, 0);
        }).Screenshot();

        for (var x = 0; x < 200; x++) Assert.Equal(Check(x / 40, 1), screenshot[1100 + x, 440 + 60]);
        Assert.Equal(0.5f, screenshot[1400 + 40, 440 + 60].R, 0.03f);
    }
}

namespace Whale.Tests.Engine;

/// <summary>Tests the pictures of emojis, and the exact colours of art that is made from formulas or pixels.</summary>
public class ArtTests
{
    static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    [Fact]
    public void The_error_for_a_missing_icon_suggests_similar_ones()
    {
        var play = Play.Scene(_ => Picture(Art.Emoji("apple"), 100));
        var error = Assert.Throws<LoggedError>(play.Screenshot);
        Assert.Contains("\"red-apple\"", error.Message);
    }

    [Fact]
    public void A_hand_that_points_right_is_the_mirror_image_of_one_that_points_left()
    {
        const int size = 200;
        const int distance = 300;
        var screenshot = Play.Scene(root =>
        {
            var canvas = root.AddChild("Front").Add(new Canvas()).Node;
            // The file of emojis contains only one of these hands, and says that the other one is its mirror image.
            var right = Art.Emoji("backhand-index-pointing-right");
            var left = Art.Emoji("backhand-index-pointing-left");
            canvas.AddChild("Right").Add(new Picture { Art = right, Size = new(size) });
            canvas.AddChild("Mirrored left").At(distance, 0).Add(new Picture { Art = left, Size = new(size), IsMirrored = true });
        }).Screenshot();

        var differentPixels =
            from x in Enumerable.Range(ScreenshotCenter.X - size / 2, size)
            from y in Enumerable.Range(ScreenshotCenter.Y - size / 2, size)
            where MathF.Abs(screenshot[x, y].R - screenshot[x + distance, y].R) > 0.2f
            select (x, y);
        Assert.Empty(differentPixels);
    }

    [Theory]
    [InlineData(Eye.Both)]
    [InlineData(Eye.Left)]
    public void A_formula_sets_the_exact_grey_of_each_pixel(Eye eye)
    {
        const int pixels = 60;
        const float size = 60.5f; // Not a whole number, so that the test also covers rounding to whole pixels.
        var patch = Art.Formula(size, size, (x, y) =>
        {
            var light = Light(x, y);
            return new(light, light, light);
        });
        var screenshot = Play.Scene(root =>
        {
            root.Add(new Camera { Background = Grey });
            root.AddChild("Front").Add(new Canvas()).Node.AddChild("Patch").Add(new Picture { Art = patch, Size = patch.Size, Eye = eye });
        }).Screenshot();

        // The art is 60.5 points wide, but is shown with 60 pixels. So each pixel is a little wider than a point.
        const float pointsPerPixel = size / pixels;
        for (var y = 0; y < pixels; y++)
        {
            for (var x = 0; x < pixels; x++)
            {
                var pixel = screenshot[ScreenshotCenter.X - pixels / 2 + x, ScreenshotCenter.Y - pixels / 2 + y];
                var expected = Light((x + 0.5f) * pointsPerPixel, (y + 0.5f) * pointsPerPixel);
                Assert.Equal(expected, pixel.B, 0.003f);
                // Through the coloured glasses, the left eye sees only blue. So a picture for this eye leaves the red of the background.
                var expectedRed = eye == Eye.Both ? expected : Grey.R;
                Assert.Equal(expectedRed, pixel.R, 0.003f);
            }
        }

        // A wave that fades out from the centre, as in the eye exercises.
        static float Light(float x, float y)
        {
            var right = x - size / 2;
            var down = y - size / 2;
            var distanceSquared = right * right + down * down;
            return 0.5f + 0.5f * MathF.Exp(-distanceSquared / 200) * MathF.Cos(right * 0.94f);
        }
    }

    [Fact]
    public void Enlarged_pixels_are_sharp_or_blended_as_chosen()
    {
        const int enlargement = 40;
        const int size = 5 * enlargement;
        const int distance = 300;
        var screenshot = Play.Scene(root =>
        {
            var canvas = root.AddChild("Front").Add(new Canvas()).Node;
            canvas.AddChild("Sharp").Add(new Picture { Art = Art.Pixels(5, 5, ColorOnBoard), Size = new(size) });
            var smoothArt = Art.Pixels(5, 5, ColorOnBoard, isSmooth: true);
            canvas.AddChild("Smooth").At(distance, 0).Add(new Picture { Art = smoothArt, Size = new(size) });
        }).Screenshot();

        const int top = ScreenshotCenter.Y - size / 2;
        const int middleOfSecondRow = top + enlargement + enlargement / 2;
        const int sharpLeft = ScreenshotCenter.X - size / 2;
        const int smoothLeft = sharpLeft + distance;
        for (var x = 0; x < size; x++) Assert.Equal(ColorOnBoard(x / enlargement, 1), screenshot[sharpLeft + x, middleOfSecondRow]);

        // The smooth picture is grey on the edge between a black and a white pixel.
        Assert.Equal(0.5f, screenshot[smoothLeft + enlargement, middleOfSecondRow].R, 0.03f);

        // Returns the colour of a square on a chessboard.
        static Color ColorOnBoard(int x, int y) => (x + y) % 2 == 0 ? Color.Black : Color.White;
    }
}

using SkiaSharp;

namespace Whale.Tests.Engine;

/// <summary>Tests how often pictures are painted, and how they look when they are scaled or rotated.</summary>
public class PaintingTests
{
    readonly Art art;
    int timesPainted;

    public PaintingTests() => art = Art.Painted(10, 10, _ => timesPainted++);

    [Fact]
    public void Hidden_pictures_are_painted_when_the_scene_opens()
    {
        Play.Scene(root =>
        {
            var panel = root.AddChild("Panel");
            panel.Hide();
            panel.AddChild("Picture").Add(new Picture { Art = art });
        }).Screenshot();
        Assert.Equal(1, timesPainted);
    }

    [Fact]
    public void Art_from_a_formula_is_painted_once_for_each_size()
    {
        var pixelsPainted = 0;
        var formulaArt = Art.Formula(1, 1, (_, _) =>
        {
            pixelsPainted++;
            return Color.White;
        });
        var play = Play.Scene(root =>
        {
            var canvas = root.AddChild("Front").Add(new Canvas()).Node;
            canvas.AddChild("Small").Add(new Picture { Art = formulaArt, Size = new(100) });
            canvas.AddChild("Large").Add(new Picture { Art = formulaArt, Size = new(200) });
        });
        lock (Display.WindowLock) // Art is freed if the window shows other scenes for more than a second.
        {
            for (var frame = 0; frame < 3; frame++) play.Screenshot();
        }
        Assert.Equal(100 * 100 + 200 * 200, pixelsPainted);
    }

    [Fact]
    public void Art_that_hasnt_been_shown_for_a_second_is_freed_when_the_next_scene_opens()
    {
        // Otherwise, the scene of another test could free the art too early.
        using var windowScope = Display.WindowLock.EnterScope();
        var play = Play.Scene(root => root.AddChild("Picture").Add(new Picture { Art = art }));
        var sceneWithPicture = play.World.SceneName;
        play.Screenshot();
        Assert.Equal(1, timesPainted);

        const int framesInMoreThanASecond = 61;
        play.World.Load("MainScene");
        play.Screenshot(); // still shows the picture
        for (var frame = 0; frame < framesInMoreThanASecond; frame++) play.Screenshot();
        play.World.Load("MainScene"); // frees the art, because a scene opens
        play.Frames(1).Screenshot();

        play.World.Load(sceneWithPicture);
        play.Frames(1).Screenshot();
        Assert.Equal(2, timesPainted);
    }

    [Fact]
    public void More_large_letters_than_the_cache_holds_are_all_drawn()
    {
        const int lettersPerLine = 8;
        const int firstLetter = '一';

        // The long text has eight lines, more than the cache holds. The short one consists of only the two lines in the middle of the long
        // one. Both texts are centred, so they show these two lines at the same height.
        const int linesAbove = 3;
        // The short text is drawn first, so that its letters are the first ones that the full cache overwrites.
        var shortText = Write(firstLetter + lettersPerLine * linesAbove, lettersPerLine * 2);
        var longText = Write(firstLetter, lettersPerLine * 8);
        const int halfHeight = 380; // A little less than the height of a line, which is 389 points.
        for (var y = ScreenshotCenter.Y - halfHeight; y < ScreenshotCenter.Y + halfHeight; y += 3)
        {
            for (var x = 0; x < longText.Width; x += 3) Assert.Equal(shortText[x, y].R, longText[x, y].R, 0.02f);
        }

        static Screenshot Write(int firstLetter, int count) => Play.Scene(root =>
        {
            root.Add(new Camera { Background = Color.Black });
            var text = string.Concat(Enumerable.Range(firstLetter, count).Select(char.ConvertFromUtf32));
            var widthOfLetter = Screen.Size.X / lettersPerLine - 1; // a little narrower, so that rounding errors don't break the line early
            var label = new Label { Text = text, FontSize = widthOfLetter, Width = Screen.Size.X };
            root.AddChild("Front").Add<Canvas>().Node.AddChild("Text").Add(label);
        }).Screenshot();
    }

    [Fact]
    public void A_rotated_picture_has_smooth_edges()
    {
        var screenshot = Play.Scene(root =>
        {
            root.Add(new Camera { Background = Color.Black });
            var whiteSquare = Art.Painted(10, 10, canvas => canvas.Clear(SKColors.White));
            var node = root.AddChild("Picture");
            node.LocalAngle = 10;
            node.Add(new Picture { Art = whiteSquare, Size = new(5) });
        }).Screenshot();
        Assert.Equal(1, screenshot[ScreenshotCenter.X, ScreenshotCenter.Y].R);

        // The upper edge lies in these columns and rows.
        var columns = Enumerable.Range(1100, 200);
        var rows = Enumerable.Range(200, 200);
        var columnsWithSoftEdge = columns.Count(x => rows.Any(y => screenshot[x, y].R is > 0.05f and < 0.95f));
        // In a few columns, the edge lies exactly between two pixels, so none is grey. Without antialiasing, no column has grey pixels.
        Assert.InRange(columnsWithSoftEdge, 150, 200);
    }

    [Fact]
    public void A_shrunken_picture_shows_the_mean_of_its_pixels()
    {
        // The picture is shown 7.5 times smaller. If only some of its pixels were used, the result would be too bright or too dark.
        var chessboard = Art.Pixels(243, 162, (x, y) => (x + y) % 2 == 0 ? Color.White : Color.Black, isSmooth: true);
        var picture = new Picture { Art = chessboard, Size = new(0.3f, 0.2f) };
        var screenshot = Play.Scene(root => root.AddChild("Picture").Add(picture)).Screenshot();
        for (var x = ScreenshotCenter.X - 10; x < ScreenshotCenter.X + 10; x++)
            Assert.Equal(0.5f, screenshot[x, ScreenshotCenter.Y].R, 0.05f);
    }
}

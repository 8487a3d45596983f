using SkiaSharp;

namespace Whale.Tests.Engine;

/// <summary>Tests how often pictures are painted, and how they look when they are scaled or rotated.</summary>
public class PaintingTests
{
    readonly Art art;
    int painted;

    public PaintingTests() => art = Art.Draw(10, 10, _ => painted++);

    [Fact]
    public void Hidden_pictures_are_painted_when_the_scene_opens()
    {
        Play.Scene(root =>
        {
            var panel = root.AddChild("Panel");
            panel.Hide();
            panel.AddChild("Picture").Add(new Picture { Art = art });
        }).Screenshot();
        Assert.Equal(1, painted);
    }

    [Fact]
    public void Exact_art_is_painted_once_for_each_size()
    {
        var points = 0;
        var exact = Art.Formula(1, 1, (_, _) => new(1, 1, ++points % 2));
        var play = Play.Scene(root =>
        {
            var canvas = root.AddChild("Front").Add(new Canvas()).Node;
            foreach (var size in (float[])[100, 200]) canvas.AddChild("Picture").Add(new Picture { Art = exact, Size = new(size) });
        });
        for (var frame = 0; frame < 3; frame++) play.Screenshot();
        Assert.Equal(100 * 100 + 200 * 200, points);
    }

    [Fact]
    public void Unused_art_is_freed()
    {
        var play = Play.Scene(root => root.AddChild("Picture").Add(new Picture { Art = art }));
        play.Screenshot();
        play.World.Load("MainScene");
        for (var frame = 0; frame < 62; frame++) play.Screenshot();
        play.World.Load("MainScene");
        play.Frames(1).Screenshot();
        play.World.Load("Test");
        play.Frames(1).Screenshot();
        Assert.Equal(2, painted);
    }

    [Fact]
    public void More_large_letters_than_the_cache_holds_are_all_drawn()
    {
        const int line = 8, first = '一';
        var (few, many) = (Write(first + line * 3, line * 2), Write(first, line * 8));
        for (var y = 160; y < 920; y += 3)
            for (var x = 0; x < many.Width; x += 3)
                Assert.Equal(few[x, y].R, many[x, y].R, 0.02f);

        static Screenshot Write(int first, int count) => Play.Scene(root =>
        {
            root.Add(new Camera { Background = Color.Black });
            var text = string.Concat(Enumerable.Range(first, count).Select(char.ConvertFromUtf32));
            root.AddChild("Front").Add<Canvas>().Node.AddChild("Text").Add(new Label { Text = text, FontSize = 299, Width = Screen.Size.X });
        }).Screenshot();
    }

    [Fact]
    public void A_rotated_picture_has_smooth_edges()
    {
        var screenshot = Play.Scene(root =>
        {
            root.Add(new Camera { Background = Color.Black });
            var node = root.AddChild("Picture");
            node.LocalAngle = 10;
            node.Add(new Picture { Art = Art.Draw(10, 10, canvas => canvas.Clear(SKColors.White)), Size = new(5) });
        }).Screenshot();
        var soft = Enumerable.Range(1100, 200).Count(x => Enumerable.Range(200, 200).Any(y => screenshot[x, y].R is > 0.05f and < 0.95f));
        Assert.InRange(soft, 150, 200);
        Assert.Equal(1, screenshot[1200, 540].R);
    }

    [Fact]
    public void A_shrunken_picture_shows_the_mean_of_its_pixels()
    {
        var chequered = Art.Pixels(243, 162, (x, y) => (x + y) % 2 == 0 ? Color.White : Color.Black, isSmooth: true);
        var screenshot = Play.Scene(root => root.AddChild("Picture").Add(new Picture { Art = chequered, Size = new(0.3f, 0.2f) })).Screenshot();
        for (var x = 1190; x < 1210; x++) Assert.Equal(0.5f, screenshot[x, 540].R, 0.05f);
    }
}

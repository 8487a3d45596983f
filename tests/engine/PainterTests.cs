namespace Whale.Tests.Engine;

public class PainterTests
{
    [Theory]
    [InlineData(100)]
    [InlineData(900)]
    public void A_circle_is_round_at_any_size(float size)
    {
        var screenshot = Play.Open(new Disc(size)).Screenshot();
        var reach = size / 2 * 0.7071f;
        foreach (var (x, y) in new[] { (1, 1), (1, -1), (-1, 1), (-1, -1) })
        {
            Assert.Equal(Color.White, At(x * (reach - 4), y * (reach - 4)));
            Assert.NotEqual(Color.White, At(x * (reach + 4), y * (reach + 4)));
        }

        Color At(float x, float y) => screenshot[(int)(screenshot.Width / 2 + x), (int)(screenshot.Height / 2 + y)];
    }

    [Fact]
    public void A_blur_changes_only_what_was_drawn_before_it()
    {
        var play = Play.Scene(root =>
        {
            root.Add(new Canvas());
            root.AddChild("Wall").At(-600, 0).Add(new Filling { Size = new(1200, 1080) });
            root.AddChild("Blur").Add(new Frosted { Tint = new(1, 0.5f, 1) });
            root.AddChild("Sign").Add(new Filling { Size = new(100, 100) });
        });
        for (var time = 0; time < 2; time++)
        {
            var screenshot = play.Screenshot();
            Assert.Equal(0.5f, screenshot[300, 200].G, 0.01f);
            Assert.InRange(screenshot[1196, 200].G, 0.3f, 0.48f);
            Assert.Equal((true, 1), (screenshot[1251, 540].G < 0.5f, screenshot[1249, 540].G));
        }
    }

    [Fact]
    public void A_repeated_blur_shows_the_same_picture_even_if_what_is_behind_it_has_changed()
    {
        var (wall, frosted) = (new Filling { Size = new(4000, 4000) }, new Frosted());
        var play = Play.Scene(root =>
        {
            root.Add(new Canvas());
            root.AddChild("Wall").Add(wall);
            root.AddChild("Blur").Add(frosted);
        });
        Assert.Equal(Color.White, play.Screenshot()[300, 200]);
        wall.Tint = Color.Black;
        frosted.Repeat(true);
        Assert.Equal(Color.White, play.Screenshot()[300, 200]);
        frosted.Repeat(false);
        Assert.Equal(Color.Black, play.Screenshot()[300, 200]);
    }

    sealed class Filling : Drawable
    {
        protected override void Draw(Painter painter) => painter.Fill(Area, Color.White);
    }

    sealed class Frosted : Drawable
    {
        public void Repeat(bool isRepeated) => HidesOthers = isRepeated;

        protected override void Draw(Painter painter)
        {
            if (HidesOthers) painter.RepeatBlur();
            else painter.Blur(1, 2, 3);
        }
    }

    sealed class Disc(float size) : GameScene
    {
        protected override void Build() => Drawing(new RoundedPanel { Radius = size }, size, size);
    }
}

using Whale.Vision.PicturePairs;
using Whale.Vision.RedBlue;

namespace Whale.Tests.Vision;

public class PicturePairsTests
{
    /// <summary>Offsets of the red and the blue picture from the centre, in screen points, when the eyes diverge the most.</summary>
    static readonly (float, float) Apart = (25 / Pixel, -25 / Pixel);

    /// <summary>Width of a pixel in millimetres.</summary>
    const float Pixel = 0.2f;

    [Fact]
    public void The_pictures_separate_and_merge_at_the_speed_of_the_slider()
    {
        var play = Begin();
        var images = play.Get<skImageController>();
        play.Wait(2.1f);
        Assert.Equal(Apart, Positions(images));
        play.Wait(2.2f);
        Assert.Equal((0, 0), Positions(images));

        play.Get<Slider>().Value = 2;
        play.Wait(0.45f);
        Assert.InRange(images.CurrentSeparation, 0.4f, 0.9f);
        play.Wait(0.3f);
        Assert.Equal(Apart, Positions(images));
    }

    [Theory]
    [InlineData(60)]
    [InlineData(20)]
    public void The_buttons_separate_and_merge_the_pictures_in_twelve_steps(int updateRate)
    {
        var play = Begin();
        play.UpdateRate = updateRate;
        var images = play.Get<skImageController>();
        play.Tap(Key.Right).Tap(Key.Down).Tap(Key.Left).Tap(Key.Left).Tap(Key.Left);
        Assert.Equal(0.25f, images.CurrentSeparation, 0.001f);
        play.Tap(play.Get<skUIManager>().mergeButton!);
        Assert.Equal(1 / 6f, images.CurrentSeparation, 0.001f);
        for (var i = 0; i < 12; i++) play.Tap(Key.Left);
        Assert.Equal(Apart, Positions(images));
        play.Wait(1).Tap(Key.Down);
        Assert.Equal((0, 0), Positions(images));

        play.Down(play.Get<skUIManager>().separateButton!).Wait(5).Up();
        Assert.Equal(1, images.CurrentSeparation, 0.001f);
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(2)]
    [InlineData(4.25f)]
    public void A_held_button_merges_the_pictures_from_any_starting_point(float begin)
    {
        var play = Begin().Wait(begin);
        var (images, button) = (play.Get<skImageController>(), play.Get<skUIManager>().mergeButton!);
        for (var pair = 0; pair < 3; pair++)
        {
            var picture = images.halves.Red.Art;
            play.Down(button).Until(() => images.CurrentSeparation == 0).Wait(5);
            Assert.NotEqual(picture, images.halves.Red.Art);
            Assert.Equal(Apart, Positions(images));
            play.Up().Wait(3);
            Assert.Equal(Apart, Positions(images));
        }
    }

    [Fact]
    public void The_guide_hand_holds_the_button_until_the_child_has_merged_two_pictures()
    {
        var play = Begin();
        var button = play.Get<skUIManager>().mergeButton!;
        Assert.True(play.Wait(3).Get<GuideHand>().Target == button.Node);
        play.Down(button).Until(() => play.Get<skImageController>().CurrentSeparation == 0).Up().Wait(1);
        Assert.Null(play.World.Find<GuideHand>());
        play.Tap(Key.Escape).Tap("开始").Wait(1);
        Assert.Null(play.World.Find<GuideHand>());
    }

    [Fact]
    public void The_start_page_shows_how_the_pictures_merge()
    {
        var play = Play.Open(new PicturePairsScene()).Wait(1);
        Assert.True(play.World.FindAll<EyePair>().Single().Offset < 0);
        play.Tap("开始").Tap("没有卡").Wait(1).Tap(Key.Escape).Wait(1);
        Assert.True(play.World.FindAll<EyePair>().Single().Offset < 0);
    }

    [Fact]
    public void The_five_pictures_appear_in_a_cycle()
    {
        var play = Begin();
        var red = play.Get<skImageController>().halves.Red;
        var first = red.Art;
        var seen = new HashSet<Art?>();
        for (var i = 0; i < 5; i++)
        {
            play.Tap(Key.Up);
            seen.Add(red.Art);
        }
        Assert.Equal((5, first), (seen.Count, red.Art));
    }

    static (float, float) Positions(skImageController images) => (images.halves.Red.Node.LocalPosition.X, images.halves.Blue.Node.LocalPosition.X);

    static Play Begin()
    {
        var play = Play.Open(new PicturePairsScene());
        play.World.Ruler.PixelWidth = Pixel;
        return play.Tap("开始");
    }
}

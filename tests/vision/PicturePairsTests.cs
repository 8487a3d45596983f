using Whale.Vision.PicturePairs;
using Whale.Vision.RedBlue;

namespace Whale.Tests.Vision;

public class PicturePairsTests
{
    /// <summary>Width of a pixel in millimetres.</summary>
    const float PixelWidth = 0.2f;

    /// <summary>
    /// Text of the button for families without a travel card. With such a card, a parent would measure the display, by comparing the card
    /// with its picture.
    /// </summary>
    const string NoTravelCard = "没有卡";

    const float MaxDistanceMillimetres = 25;

    /// <summary>Distance of each picture from the centre when the eyes diverge the most, in screen points.</summary>
    const float MaxDistance = MaxDistanceMillimetres / PixelWidth;

    [Fact]
    public void The_pictures_separate_and_merge_at_the_speed_of_the_slider()
    {
        var play = Begin();
        var images = play.Get<skImageController>();
        play.Wait(2.1f);
        AssertDistance(MaxDistance, images);
        play.Wait(2.2f);
        AssertDistance(0, images);

        play.Get<Slider>().Value = 2;
        play.Wait(0.45f);
        Assert.InRange(images.CurrentSeparation, 0.4f, 0.9f);
        play.Wait(0.3f);
        AssertDistance(MaxDistance, images);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(20)]
    public void The_buttons_separate_and_merge_the_pictures_in_twelve_steps(int updateRate)
    {
        var play = Begin();
        play.UpdateRate = updateRate;
        var images = play.Get<skImageController>();
        var ui = play.Get<skUIManager>();
        // The left arrow separates the pictures, and the right arrow merges them. Both switch from automatic to manual mode.
        play.Tap(Key.Right);
        // The down arrow shows the next pair. In manual mode, a new pair appears in the middle, and moves apart by itself 0.8 s later. If
        // the child separates the pictures first, they move only step by step.
        play.Tap(Key.Down);

        for (var step = 0; step < 3; step++) play.Tap(Key.Left);
        Assert.Equal(3 / 12f, images.CurrentSeparation, tolerance: 0.001f);
        play.Tap(ui.mergeButton);
        Assert.Equal(2 / 12f, images.CurrentSeparation, tolerance: 0.001f);
        for (var step = 0; step < 12; step++) play.Tap(Key.Left);
        AssertDistance(MaxDistance, images);

        play.Wait(1).Tap(Key.Down);
        AssertDistance(0, images);
        play.Down(ui.separateButton).Wait(5).Up();
        Assert.Equal(1, images.CurrentSeparation, tolerance: 0.001f);
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(2)]
    [InlineData(4.25f)]
    public void A_held_button_merges_the_pictures_from_any_starting_point(float secondsBeforePress)
    {
        var play = Begin().Wait(secondsBeforePress);
        var images = play.Get<skImageController>();
        var mergeButton = play.Get<skUIManager>().mergeButton;
        for (var round = 0; round < 3; round++)
        {
            var picture = images.pair.Red.Art;
            play.Down(mergeButton).Until(() => images.CurrentSeparation == 0);

            // Meanwhile, the next pair appears in the middle and moves apart by itself. The button, which is still held, doesn't merge it.
            play.Wait(5);
            Assert.NotEqual(picture, images.pair.Red.Art);
            AssertDistance(MaxDistance, images);
            play.Up().Wait(3);
            AssertDistance(MaxDistance, images);
        }
    }

    /// <param name="distance">Distance of each picture from the centre, in screen points. The eyes diverge.</param>
    static void AssertDistance(float distance, skImageController images)
    {
        Assert.Equal(distance, images.pair.Red.Node.LocalPosition.X);
        Assert.Equal(-distance, images.pair.Blue.Node.LocalPosition.X);
    }

    [Fact]
    public void The_guide_hand_holds_the_button_until_the_child_has_merged_two_pictures()
    {
        var play = Begin().Wait(3);
        var mergeButton = play.Get<skUIManager>().mergeButton;
        Assert.Equal(mergeButton.Node, play.Get<GuideHand>().Target);

        play.Down(mergeButton).Until(() => play.Get<skImageController>().CurrentSeparation == 0);
        play.Up().Wait(1);
        Assert.Null(play.World.Find<GuideHand>());

        play.Tap(Key.Escape).Tap("开始").Wait(1);
        Assert.Null(play.World.Find<GuideHand>());
    }

    [Fact]
    public void The_start_page_shows_how_the_pictures_merge()
    {
        var play = Play.Open(new PicturePairsScene()).Wait(1);
        Assert.True(AreApart(), "The pictures of the demo aren't apart before they merge.");

        // The demo begins again when the child returns.
        // The size of this display is unknown, so the game asks for a travel card first.
        play.Tap("开始").Tap(NoTravelCard).Wait(1).Tap(Key.Escape).Wait(1);
        Assert.True(AreApart(), "The demo doesn't begin again.");

        // When the pictures are apart, the eyes diverge. For diverging eyes, the offset of a RedBluePair is negative.
        bool AreApart() => play.World.FindAll<RedBluePair>().Single().Offset < 0;
    }

    [Fact]
    public void The_five_pictures_appear_in_a_cycle()
    {
        var play = Begin();
        var red = play.Get<skImageController>().pair.Red;
        var firstPicture = red.Art;
        var pictures = new HashSet<Art?>();
        for (var i = 0; i < 5; i++)
        {
            play.Tap(Key.Up); // shows the previous picture
            pictures.Add(red.Art);
        }
        Assert.Equal(5, pictures.Count);
        Assert.Equal(firstPicture, red.Art);
    }

    static Play Begin()
    {
        var play = Play.Open(new PicturePairsScene());
        play.World.Ruler.PixelWidth = PixelWidth;
        return play.Tap("开始");
    }
}

using Whale.Media.VideoPlayer;

namespace Whale.Tests.Media;

/// <summary>Tests the discs that rotate over a film.</summary>
public class TrainingDiscTests
{
    readonly Art[] discs = [Art.Emoji("full-moon"), Art.Emoji("sun"), Art.Emoji("cookie")];

    [Fact]
    public void Each_disc_makes_a_full_turn_before_the_next_one_appears()
    {
        var play = Play.Scene(root => root.Add(new BfRasterPanel { displayImage = Picture(discs[0], 500), rasterImages = discs }));
        var picture = play.Get<Picture>();
        play.Wait(1.5f);
        Assert.Equal(90, picture.Node.LocalAngle, tolerance: 2);
        play.Wait(4.4f);
        Assert.Equal(discs[0], picture.Art);
        play.Wait(0.2f);
        Assert.Equal(discs[1], picture.Art);
    }

    [Fact]
    public void Discs_can_stand_still_and_change_sooner()
    {
        var play = Play.Scene(root => root.Add(new BfRasterPanel
        {
            displayImage = Picture(discs[0], 500),
            rasterImages = discs,
            displayDuration = 2,
            enableRotation = false,
        }));
        var picture = play.Get<Picture>();
        play.Wait(4.1f);
        Assert.Equal(discs[2], picture.Art);
        Assert.Equal(0, picture.Node.LocalAngle);
    }
}

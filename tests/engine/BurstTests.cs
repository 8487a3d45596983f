namespace Whale.Tests.Engine;

public class BurstTests
{
    const float RingSeconds = 0.5f;

    /// <summary>Seconds after which the ring is clearly visible.</summary>
    const float SecondsUntilVisible = 0.2f;

    [Fact]
    public void A_burst_follows_the_worlds_time_and_removes_itself()
    {
        var play = Play.Scene(root => Burst.ShowAt(root, default, BurstLook.Confetti));
        // At half the speed, the confetti lasts 3.2 seconds instead of 1.6.
        play.World.Time.Scale = 0.5f;
        play.Wait(2);
        Assert.True(play.Get<Burst>().IsPlaying);

        play.Wait(1.5f);
        Assert.Null(play.World.FindNode("Burst"));
    }

    [Fact]
    public void A_burst_of_the_scene_is_visible_while_it_plays()
    {
        var (play, burst) = OpenRing();
        Assert.False(IsVisible(play));

        burst.Play();
        play.Wait(SecondsUntilVisible);
        Assert.True(IsVisible(play));
        play.Wait(RingSeconds);
        Assert.False(IsVisible(play));
    }

    [Fact]
    public void An_endless_burst_plays_until_it_is_stopped()
    {
        var (play, burst) = OpenRing();
        burst.IsEndless = true;
        burst.Play();
        play.Wait(6 * RingSeconds + SecondsUntilVisible); // The seventh ring is visible now.
        Assert.True(IsVisible(play));

        burst.Stop();
        Assert.False(IsVisible(play));
    }

    /// <summary>Opens a scene with a ring that doesn't play yet.</summary>
    static (Play, Burst) OpenRing()
    {
        var ring = new Burst { Look = BurstLook.Ring, IsPlaying = false };
        var play = Play.Scene(root =>
        {
            root.Add(new Camera { Background = Color.Black });
            root.AddChild("Effect").Add(ring);
        });
        return (play, ring);
    }

    /// <summary>Returns whether anything is drawn at half the height of the window.</summary>
    static bool IsVisible(Play play)
    {
        var screenshot = play.Screenshot();
        return Enumerable.Range(0, screenshot.Width).Any(x => screenshot[x, ScreenshotCenter.Y].R > 0.5f);
    }
}

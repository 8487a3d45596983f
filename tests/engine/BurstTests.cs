namespace Whale.Tests.Engine;

public class BurstTests
{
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
    public void A_burst_of_the_scene_can_be_played_and_stopped_at_any_time()
    {
        var burst = new Burst { Look = BurstLook.Ring, IsPlaying = false };
        var play = Play.Scene(root =>
        {
            root.Add(new Camera { Background = Color.Black });
            root.AddChild("Effect").Add(burst);
        });
        Assert.False(IsVisible());

        const float ringSeconds = 0.5f;
        const float secondsUntilVisible = 0.2f;
        burst.Play();
        play.Wait(secondsUntilVisible);
        Assert.True(IsVisible());
        play.Wait(ringSeconds);
        Assert.False(IsVisible());

        burst.IsEndless = true;
        burst.Play();
        play.Wait(6 * ringSeconds + secondsUntilVisible);
        Assert.True(IsVisible());

        burst.Stop();
        Assert.False(IsVisible());

        bool IsVisible()
        {
            var screenshot = play.Screenshot();
            return Enumerable.Range(0, screenshot.Width).Any(x => screenshot[x, ScreenshotCenter.Y].R > 0.5f);
        }
    }
}

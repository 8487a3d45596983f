using Whale.Runners.SpeedTunnel;

namespace Whale.Tests.Games;

/// <summary>It takes long, and the tests of a class run one after another.</summary>
public class SpeedTunnelFlashesTests
{
    /// <summary>More can bring on a fit.</summary>
    [Theory]
    [InlineData(0.45f, true)]
    [InlineData(0.8f, true)]
    [InlineData(0.7f, false)]
    public void No_wall_flashes_more_than_three_times_a_second_when_the_view_turns_or_goes_aside(float pause, bool flips)
    {
        var play = Play.Open(new SpeedTunnelScene()).Tap("开始").Wait(1.6f);
        play.The<vx_ObstaclesManager>().Node.Hide();
        play.The<vx_PlayerController>().Node.Zoom = 0.01f;
        foreach (var light in play.World.FindAll<Model>().Where(model => model.Node.Name == "Edge")) light.IsEnabled = false;
        var places = new Flashes[12, 10];
        var (isRight, next) = (true, play.World.Time.Now + 0.2);
        for (var frame = 0; frame < 70; frame++)
        {
            if (play.World.Time.Now >= next)
            {
                next += pause;
                if (flips) play.Tap(Key.Up);
                else
                {
                    play.Hold(isRight ? Key.Left : Key.Right, false);
                    play.Hold(isRight ? Key.Right : Key.Left, true);
                    isRight = !isRight;
                }
            }
            var photo = play.Frames(1).Look();
            for (var x = 0; x < 12; x++)
                for (var y = 0; y < 10; y++)
                    (places[x, y] ??= new()).See(photo[100 + x * 200, 90 + y * 100], play.World.Time.Now);
        }
        Assert.True(play.The<vx_GameManager>().IsPlaying);
        var most = places.Cast<Flashes>().Max(place => place.Most);
        Assert.True(most <= 3, string.Join("\n", Enumerable.Range(0, 10).Select(y => string.Join(" ", Enumerable.Range(0, 12).Select(x => places[x, y].Most)))));
    }
}

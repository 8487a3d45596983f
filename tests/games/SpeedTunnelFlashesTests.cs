using Whale.Runners.SpeedTunnel;

namespace Whale.Tests.Games;

/// <summary>What flashes can bring on a fit.</summary>
public class SpeedTunnelFlashesTests
{
    /// <summary>A good flight through stars and to another side of the tunnel, and its end.</summary>
    [Fact]
    public void Nothing_flashes_in_a_flight_and_its_crash()
    {
        var world = new World([new("Test", "Test", () => new SpeedTunnelScene())], seed: 6);
        world.Load("Test");
        var flight = new Play(world).Tap("开始");
        var (game, turns, flicker) = (flight.The<vx_GameManager>(), 0, new Flicker());
        var pilot = new TunnelPilot(flight) { Reaction = 18 };
        pilot.Fly(25);
        var points = game.point;
        flight.The<vx_ChangerManager>().Changed.Add(_ => turns++);
        pilot.Watch = See;
        pilot.Fly(6);
        Assert.True(game.IsPlaying && game.point > points && turns > 0);

        world.Input.Release();
        while (game.IsPlaying) See(flight.Frames(1).Look());
        for (var frame = 0; frame < 45; frame++) See(flight.Frames(1).Look());
        Assert.InRange(flicker.Most, 0, 0.25f);

        void See(Photo photo) => flicker.See(photo, world.Time.RealNow);
    }

    [Theory]
    [InlineData(0.45f, true)]
    [InlineData(0.8f, true)]
    [InlineData(0.2f, false)]
    [InlineData(0.36f, false)]
    [InlineData(0.5f, false)]
    public void Nothing_flashes_in_hasty_hands(float pause, bool flips)
    {
        var play = Play.Open(new SpeedTunnelScene()).Tap("开始").Wait(1.6f);
        var flicker = new Flicker();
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
            flicker.See(play.Frames(1).Look(), play.World.Time.RealNow);
        }
        Assert.InRange(flicker.Most, 0, 0.25f);
    }
}

using Whale.Runners.SpeedTunnel;
using Whale.Tests.Flashes;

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
        flight.Watcher = flicker;
        pilot.Fly(6);
        Assert.True(game.IsPlaying && game.point > points && turns > 0);

        world.Input.Release();
        while (game.IsPlaying) flight.Frames(1);
        flight.Wait(1.5f);
        Assert.InRange(flicker.Worst, 0, Flicker.MostShare);
    }
}

namespace Whale.Tests.Games;

/// <summary>A game continues normally after an interruption.</summary>
public class DisturbanceTests
{
    /// <summary>Games whose scores aren't compared, because the scores depend too much on chance.</summary>
    static readonly string[] Unmeasured = ["ChineseChess", "FallingBlocks", "FlickSoccer", "OneStroke"];

    [Fact]
    public void A_game_stays_playable_after_its_window_lost_the_focus_and_changed_its_shape()
    {
        var spoilt = GameTrial.Games.AsParallel().Where(game =>
            Gain(game, Disturb) is < float.MaxValue and var gain && gain < Gain(game, (_, _) => { }) / 4);
        Assert.Empty(spoilt.Order());
    }

    static void Disturb(World world, int time)
    {
        world.Focus(time % 30 >= 10);
        world.SetWindowSize(new(900 + time * 130 % 1000, 500 + time * 170 % 600));
    }

    static float Gain(string game, Action<World, int> disturb) => Enumerable.Range(0, 2).Sum(seed => Gain(game, seed, disturb));

    /// <summary>
    /// Lets a simulated player play for 30 seconds while <paramref name="disturb"/> changes the window. Returns the points that the player
    /// scores in the minute after that.
    /// </summary>
    /// <param name="disturb">Called ten times per second. Its second argument counts the calls, starting with 0.</param>
    static float Gain(string game, int seed, Action<World, int> disturb)
    {
        var trial = Play.WithSeed(seed, () => GameTrial.Open(game)) with { Seconds = 30, IsOver = () => false };
        var (world, player, time) = (trial.Play.World, new SimulatedChild(trial.Play, seed + 1, SimulatedChild.GoodDelay), 0);
        var window = world.WindowSize;
        trial.Run(player, () =>
        {
            disturb(world, time++);
            trial.Act(player);
        });
        world.Focus(true);
        world.SetWindowSize(window);
        var gain = (trial with { Seconds = 60 }).Run(player, () => trial.Act(player));
        if (!world.SceneRoot.GetAllInChildren<Component>().TrueForAll(part => float.IsFinite(part.Node.Position.Length()))) return float.NegativeInfinity;
        return trial.Gain == null || Unmeasured.Contains(game) ? float.MaxValue : gain;
    }
}

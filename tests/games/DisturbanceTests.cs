namespace Whale.Tests.Games;

/// <summary>A game continues normally after an interruption.</summary>
public class DisturbanceTests
{
    /// <summary>Games whose scores aren't compared, because the scores depend too much on chance.</summary>
    static readonly string[] GamesOfChance = ["ChineseChess", "FallingBlocks", "FlickSoccer", "OneStroke"];

    [Fact]
    public void A_game_stays_playable_after_its_window_lost_the_focus_and_changed_its_shape()
    {
        var spoiltGames = GameTrial.Games.AsParallel().Where(IsSpoiltByDisturbance);
        Assert.Empty(spoiltGames.Order());
    }

    static bool IsSpoiltByDisturbance(string game)
    {
        var gain = MeasureGain(game, ChangeWindow);
        if (gain == null) return true;

        var hasComparableScore = GameTrial.Open(game).Score != null && !GamesOfChance.Contains(game);
        if (!hasComparableScore) return false;
        // If this trial fails too, the disturbance isn't to blame, and the comparison with null returns false.
        var undisturbedGain = MeasureGain(game, disturb: (_, _) => { });
        return gain < undisturbedGain / 4;
    }

    static void ChangeWindow(World world, int tenthsOfSecond)
    {
        // The window has no focus in the first of every three seconds.
        world.ReportFocus(tenthsOfSecond % 30 >= 10);
        // Its size changes with every call.
        world.SetWindowSize(new(900 + tenthsOfSecond * 130 % 1000, 500 + tenthsOfSecond * 170 % 600));
    }

    /// <summary>Returns the gain of two trials together, or null if an object has flown to infinity in either of them.</summary>
    static float? MeasureGain(string game, Action<World, int> disturb) =>
        MeasureGain(game, seed: 0, disturb) + MeasureGain(game, seed: 1, disturb);

    /// <summary>
    /// Lets a simulated player play for 30 seconds while <paramref name="disturb"/> changes the window. Returns the points that the player
    /// scores in the minute after that, or the playing time if the game has no score. Returns null if an object has flown to infinity,
    /// because such an object never comes back.
    /// </summary>
    /// <param name="disturb">Called ten times per second with the time since the start, in tenths of a second.</param>
    static float? MeasureGain(string game, int seed, Action<World, int> disturb)
    {
        var usualTrial = Play.WithSeed(seed, () => GameTrial.Open(game));
        // Lasts for the whole time, even if the player loses.
        var trial = usualTrial with { Seconds = 30, IsOver = () => false };
        var world = trial.Play.World;
        var normalSize = world.WindowSize;
        var player = new SimulatedChild(trial.Play, seed + 1, SimulatedChild.GoodDelay);
        var tenthsOfSecond = 0;
        trial.Run(player, () =>
        {
            disturb(world, tenthsOfSecond);
            tenthsOfSecond++;
            trial.Act(player);
        });

        world.ReportFocus(true);
        world.SetWindowSize(normalSize);
        var quietTrial = trial with { Seconds = 60 };
        var gain = quietTrial.Run(player, () => trial.Act(player));

        var components = world.SceneRoot.GetAllInChildren<Component>();
        var isIntact = components.TrueForAll(component => float.IsFinite(component.Node.Position.Length()));
        return isIntact ? gain : null;
    }
}

using Whale.Jumps.ChargeHop;
using Whale.MatchPuzzles.FruitMerge;
using Whale.SportsBoard.Basketball;
using Whale.SportsBoard.FlickSoccer;

namespace Whale.Tests.Games;

/// <summary>Checks that a game continues normally after its window was disturbed.</summary>
public class DisturbanceTests
{
    /// <summary>Games whose scores aren't compared, because the scores depend too much on chance.</summary>
    static readonly string[] GamesOfChance = ["ChineseChess", "FallingBlocks", "FlickSoccer", "OneStroke"];

    static readonly Vector2[] WindowSizes = [new(900, 500), new(1400, 1000), new(1900, 600), new(1000, 1100), new(1700, 900)];

    /// <summary>Games in which something moves when the child lets go, with the object that moves.</summary>
    static readonly Dictionary<string, Func<Play, Node>> ObjectsToRelease = new()
    {
        ["Basketball"] = play => play.Get<tlInputManager>().ballSpawnPoint,
        ["ChargeHop"] = play => play.Get<Player>().Node,
        ["FlickSoccer"] = play => play.Get<zmzqGlobalGameManager>().teams[0].playerTeam[0].Node,
        ["FruitMerge"] = play => play.Get<HdGameManager>().GetCurrentFruit()!.Node,
    };

    public static TheoryData<string> Games => [.. GameTrial.Games];

    [Theory]
    [MemberData(nameof(Games))]
    public void A_game_stays_playable_after_its_window_lost_the_focus_and_changed_its_shape(string game)
    {
        var gain = PlayTwice(game, disturb: ChangeWindow);
        Assert.True(gain != null, "An object has flown to infinity.");

        var hasComparableScore = GameTrial.Open(game).Score != null && !GamesOfChance.Contains(game);
        if (!hasComparableScore) return;
        var undisturbedGain = PlayTwice(game, disturb: (_, _) => { });
        if (undisturbedGain == null) return; // These trials have failed too, so the disturbance isn't to blame.
        Assert.True(gain >= undisturbedGain / 4, $"After the disturbance, the player gains only {gain} instead of {undisturbedGain}.");
    }

    static void ChangeWindow(World world, int tenthsOfSecond)
    {
        // The window has no focus in the first of every three seconds.
        var hasFocus = tenthsOfSecond % 30 >= 10;
        world.ReportFocus(hasFocus);

        // The window gets another size with every call.
        var size = WindowSizes[tenthsOfSecond % WindowSizes.Length];
        world.SetWindowSize(size);
    }

    /// <summary>Returns the gain of two trials together, or null if one of them has failed.</summary>
    static float? PlayTwice(string game, Action<World, int> disturb) => Play(game, seed: 0, disturb) + Play(game, seed: 1, disturb);

    /// <summary>
    /// Plays for half a minute with disturbances, and then for a minute without. Returns the points of this minute, or the playing time if
    /// the game has no score. Returns null if an object has flown to infinity, because such an object never comes back.
    /// </summary>
    /// <param name="disturb">Called ten times per second with the time since the start, in tenths of a second.</param>
    static float? Play(string game, int seed, Action<World, int> disturb)
    {
        var trial = Tests.Play.WithSeed(seed, () => GameTrial.Open(game));
        var world = trial.Play.World;
        var normalSize = world.WindowSize;
        var player = new SimulatedChild(trial.Play, seed + 1, SimulatedChild.GoodDelay);

        // Even if the player loses, the disturbances and the quiet minute have their full length.
        var disturbedTrial = trial with { Seconds = 30, IsOver = () => false };
        var tenthsOfSecond = 0;
        disturbedTrial.Run(player, () =>
        {
            disturb(world, tenthsOfSecond);
            tenthsOfSecond++;
            trial.Act(player);
        });

        if (!world.IsFocused) world.ReportFocus(true);
        world.SetWindowSize(normalSize);
        var quietTrial = disturbedTrial with { Seconds = 60 };
        var gain = quietTrial.Run(player, () => trial.Act(player));
        return HasLostObject(world) ? null : gain;
    }

    static bool HasLostObject(World world)
    {
        var components = world.SceneRoot.GetAllInChildren<Component>();
        return components.Exists(component => !float.IsFinite(component.Node.Position.Length()));
    }

    [Theory]
    [MemberData(nameof(Games))]
    public void A_double_click_that_brings_the_window_back_does_nothing_in_the_game(string game)
    {
        var afterDoubleClick = ReturnToWindow(game, isDoubleClick: true);
        var afterReturnByKeyboard = ReturnToWindow(game, isDoubleClick: false);
        Assert.True(afterDoubleClick.LooksLike(afterReturnByKeyboard));
    }

    static SceneSnapshot ReturnToWindow(string game, bool isDoubleClick)
    {
        var play = GameTrial.Open(game).Play.Wait(2);
        play.World.ReportFocus(false);
        play.Wait(1).World.ReportFocus(true);

        var center = Screen.Size / 2;
        play.MoveTo(center);
        for (var click = 0; click < 2; click++)
        {
            if (isDoubleClick) play.Tap(center);
            else play.Frames(2); // A tap takes as long.
            play.Wait(0.2f);
        }
        return new SceneSnapshot(play.Wait(1).World);
    }

    public static TheoryData<string> GamesWithRelease => [.. ObjectsToRelease.Keys];

    [Theory]
    [MemberData(nameof(GamesWithRelease))]
    public void A_press_that_another_window_interrupts_throws_and_moves_nothing(string game)
    {
        var play = GameTrial.Open(game).Play.Wait(1.5f);
        var heldObject = ObjectsToRelease[game](play);
        var start = play.World.Viewport.ScreenPositionOf(heldObject);
        play.Down(start).MoveTo(start + new Vector2(300, 200)).Wait(1);
        var position = heldObject.Position;

        play.World.ReportFocus(false);
        play.Wait(1).World.ReportFocus(true);
        play.Wait(1);
        Assert.True(heldObject.IsActiveInTree);
        Assert.Equal(position, heldObject.Position);
    }
}

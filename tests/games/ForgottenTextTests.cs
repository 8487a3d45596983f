using System.Collections.Concurrent;

namespace Whale.Tests.Games;

/// <summary>Finds texts that a game forgets to show or to update.</summary>
public class ForgottenTextTests
{
    /// <summary>Games whose <see cref="GameTrial.Score"/> isn't the number on the screen, with the reason.</summary>
    static readonly Dictionary<string, string> GamesWithAnotherScore = new()
    {
        ["BallPlatformer"] = "The trial counts won levels, and the screen shows the current one.",
        ["CarEscape"] = "The trial counts the cars that have left, and the screen shows how many remain.",
        ["GarbageSorting"] = "The game shows no number. The child sees how the beach becomes clean.",
        ["StepJumper"] = "The trial measures the distance, and the screen shows the number of jumps.",
        ["SupplyDrop"] = "The trial counts delivered boxes, and the screen shows how many remain.",
    };

    /// <summary>
    /// Labels that appear only after rare events, so the simulated players hardly ever see them. Each stands here with the text that it has
    /// at the start, which is usually empty.
    /// </summary>
    static readonly Dictionary<string, string> RareTexts = new()
    {
        ["ChineseChess"] = "红方被将军!", // The computer threatens the child's general.
        ["FruitLink"] = "", // The child removes several groups in a row.
        ["HillBike"] = "", // The front wheel is in the air.
        ["Snake"] = "", // The snake reaches the second level.
        ["SpeedTunnel"] = "", // The child collects several stars in a row.
    };

    /// <summary>Games with a number that may stay the same for minutes, such as the goals of a match.</summary>
    static readonly string[] GamesWithSlowCounters = ["ChineseChess", "FlickSoccer", "Snake"];

    /// <summary>The faults that were found in each game. All tests share them, because playing takes long.</summary>
    static readonly ConcurrentDictionary<string, TextFaults> KnownFaults = [];

    public static TheoryData<string> Games => [.. GameTrial.Games];

    [Theory]
    [MemberData(nameof(Games))]
    public void The_screen_shows_the_current_score(string game)
    {
        if (GamesWithAnotherScore.ContainsKey(game)) return;
        Assert.False(FaultsOf(game).IsScoreHidden, "The score isn't on the screen, or it isn't updated.");
    }

    [Theory]
    [MemberData(nameof(Games))]
    public void Each_counter_counts(string game)
    {
        if (GamesWithSlowCounters.Contains(game)) return;
        Assert.Empty(FaultsOf(game).IdleCounters);
    }

    [Theory]
    [MemberData(nameof(Games))]
    public void Each_text_of_a_round_appears_at_some_time(string game)
    {
        var missingTexts = FaultsOf(game).MissingTexts.Where(text => text != RareTexts.GetValueOrDefault(game));
        Assert.Empty(missingTexts);
    }

    [Theory]
    [MemberData(nameof(Games))]
    public void No_text_on_a_result_page_is_blank(string game) => Assert.Empty(FaultsOf(game).BlankResults);

    static TextFaults FaultsOf(string game) => KnownFaults.GetOrAdd(game, FindFaults);

    static TextFaults FindFaults(string name)
    {
        var trial = GameTrial.Open(name);
        var world = trial.Play.World;
        // A scene without a Game has no page of its own for a round.
        if (world.Find<Game>() is not { } game) return TextFaults.None;

        var watch = world.SceneRoot.Add(new TextWatch { Game = game, Score = trial.Score });
        trial.PlayRounds(seconds: 90, isHasty: false); // reaches a high score
        trial.PlayRounds(seconds: 30, isHasty: true); // soon loses
        // The hasty player may have left the game, for example to choose another animal.
        if (watch) trial.PlayRounds(seconds: 30, isHasty: false);
        trial.Play.Wait(100); // until the time of a round is up and its result has appeared
        return watch.Faults;
    }
}

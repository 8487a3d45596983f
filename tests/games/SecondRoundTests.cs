namespace Whale.Tests.Games;

/// <summary>Plays two rounds of each game, because some faults appear only after a restart.</summary>
public class SecondRoundTests
{
    /// <summary>Each round lasts at most this fraction of <see cref="GameTrial.Seconds"/>.</summary>
    const float RoundFraction = 0.25f;

    /// <summary>Each game is played with at least this many random seeds.</summary>
    const int FewestSeeds = 2;

    /// <summary>
    /// A game fails if the gains still differ after this many random seeds. Many are needed, because luck decides single rounds.
    /// </summary>
    const int MostSeeds = 40;

    /// <summary>
    /// Updates per second in the second round, as on a slow computer. If a game ran more slowly there, the score would be lower than in the
    /// first round.
    /// </summary>
    const int SlowUpdateRate = 20;

    /// <summary>Games in which the next round continues at the level reached, or whose last result stays on the screen.</summary>
    static readonly string[] ContinuingGames = ["CountingHouse", "FindPictures", "FiveInARow", "HiddenObjects", "StopWatch"];

    public static TheoryData<string> Games => [.. GameTrial.Games];

    [Theory]
    [MemberData(nameof(Games))]
    public void A_second_round_starts_and_scores_like_the_first(string name)
    {
        var firstRoundsGain = 0f;
        var secondRoundsGain = 0f;
        for (var seed = 0; seed < MostSeeds; seed++)
        {
            var trial = OpenForTwoChildren(name, seed);
            var scoreAtFirstStart = trial.Score?.Invoke(); // null if the game has no score
            var firstGain = PlayRound(trial, seed);

            trial.Play.UpdateRate = SlowUpdateRate;
            StartAgain(trial);
            var scoreAtSecondStart = trial.Score?.Invoke();
            // If the game hasn't reset the score, the second round starts with the points of the first one.
            var pointsAtSecondStart = scoreAtSecondStart - scoreAtFirstStart;
            var hasKeptScore = pointsAtSecondStart > firstGain / 2;
            var mayKeepScore = ContinuingGames.Contains(name);
            Assert.True(mayKeepScore || !hasKeptScore, $"The second round starts at {scoreAtSecondStart} instead of {scoreAtFirstStart}.");
            var secondGain = PlayRound(trial, seed);

            firstRoundsGain += firstGain;
            secondRoundsGain += secondGain;
            var playedSeeds = seed + 1;
            if (playedSeeds >= FewestSeeds && AreSimilar(firstRoundsGain, secondRoundsGain)) return;
        }
        Assert.Fail($"The child gained {firstRoundsGain} in first rounds, but {secondRoundsGain} in second ones.");
    }

    /// <summary>Opens a game for child 1, and prepares it for child 2, who plays the second round.</summary>
    static GameTrial OpenForTwoChildren(string name, int seed)
    {
        var trial = Play.WithSeed(seed, () => GameTrial.Open(name));
        // The trial has already chosen settings, such as a mode. Only the first child who signs in inherits them. This is child 2, because
        // the second round needs them too.
        trial.Play.World.PlayerId = 2;
        trial.Play.World.PlayerId = 1;
        return trial with { Seconds = trial.Seconds * RoundFraction };
    }

    static float PlayRound(GameTrial trial, int seed)
    {
        var child = new SimulatedChild(trial.Play, seed);
        var gained = trial.Run(child, () => trial.Act(child));
        CheckSavedLevels(trial.Play);
        return gained;
    }

    /// <summary>
    /// Checks that each passed level is saved as won. The child begins at level 1, so every level before the current one was passed.
    /// </summary>
    static void CheckSavedLevels(Play play)
    {
        foreach (var levels in play.World.FindAll<Levels>(includeHidden: true))
        {
            var passedLevels = Enumerable.Range(1, levels.Current - 1);
            Assert.All(passedLevels, level => Assert.True(levels.IsWon(level), $"Level {level} was passed, but isn't saved as won."));
        }
    }

    /// <summary>
    /// Goes back and starts a second round for another child, because games help beginners and count each won level only once.
    /// </summary>
    static void StartAgain(GameTrial trial)
    {
        var play = trial.Play;
        play.World.PlayerId = 2;
        do
        {
            play.World.GoBack(); // leads back by one page, which may still belong to the round
            play.Wait(0.6f);
        }
        while (play.World.Find<Game>() is { IsPlaying: true });
        play.Until(IsPlaying, act: GoToNextPage);
        play.Until(() => !trial.IsOver()); // Not every trial follows Game.IsPlaying, so its round may begin later.

        bool IsPlaying()
        {
            var game = play.World.Find<Game>();
            // In a scene without a Game, a round is running as long as there is no button to continue.
            return game ? game.IsPlaying : !trial.NextButton;
        }

        void GoToNextPage()
        {
            var firstLevel = play.Texts.FirstOrDefault(text => text is "1" or "01" or "第 1 关");
            if (trial.NextButton) play.Tap(trial.NextButton);
            else if (firstLevel != null) play.Tap(firstLevel);
            else play.Wait(2).Tap(Key.Space); // Some exercises begin with an eye test, in which this key means that the child sees double.
            play.Wait(0.5f);
        }
    }

    static bool AreSimilar(float gain, float otherGain) => gain > 0 && otherGain >= gain / 2 && otherGain <= gain * 2;

    [Theory]
    [MemberData(nameof(Games))]
    public void No_button_stays_chosen_in_the_next_round(string name)
    {
        var buttonCount = UsableButtons(GameTrial.Open(name)).Count;
        for (var index = 0; index < buttonCount; index++)
        {
            var trial = GameTrial.Open(name);
            var button = UsableButtons(trial)[index];
            trial.Play.Tap(button);
            if (!IsAnyButtonChosen(trial)) continue; // Most buttons can't be chosen.

            StartAgain(trial);
            Assert.False(IsAnyButtonChosen(trial), $"After a tap on \"{button.Node}\", a button is still chosen in the next round.");
        }
    }

    static List<Button> UsableButtons(GameTrial trial) => trial.Play.World.FindAll<Button>().FindAll(button => button.IsUsable);

    static bool IsAnyButtonChosen(GameTrial trial) => trial.Play.World.FindAll<ButtonLook>().Exists(look => look.IsChosen);
}

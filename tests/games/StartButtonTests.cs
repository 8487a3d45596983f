namespace Whale.Tests.Games;

/// <summary>
/// Many children tap a button until they see its effect. If the button starts a round, their last taps hit what has appeared in its place.
/// </summary>
public class StartButtonTests
{
    /// <summary>Each round has other objects in the place of the button.</summary>
    const int Rounds = 5;

    const int Taps = 3;
    const float SecondsBetweenTaps = 0.4f;

    public static TheoryData<string> Games => [.. GameTrial.Games];

    [Theory]
    [MemberData(nameof(Games))]
    public void Tapping_the_start_button_several_times_is_no_mistake(string game)
    {
        for (var seed = 0; seed < Rounds; seed++)
        {
            var trial = Play.WithSeed(seed, () => GameTrial.Open(game));
            // A scene without a Game has no rounds.
            if (trial.Play.World.Find<Game>() is not { } startedGame) return;

            startedGame.LeaveRound(); // returns to the page with the start button
            trial.Play.Wait(0.6f);
            var roundsBefore = startedGame.Rounds;
            TapStartButton(trial);
            // Some exercises begin with a measurement.
            var hasRoundBegun = startedGame.Rounds > roundsBefore;
            if (!hasRoundBegun) return;

            Assert.True(startedGame.IsPlaying, "The taps have ended the round.");
            Assert.False(startedGame.IsCoolingDown, "The child has to wait because of the taps.");
            Assert.DoesNotContain(trial.Play.World.FindAll<Verdict>(), verdict => !verdict.IsCorrect);
        }
    }

    static void TapStartButton(GameTrial trial)
    {
        var play = trial.Play;
        var button = trial.NextButton;
        if (!button) button = FindFirstLevel(play.World);
        var position = play.World.Viewport.ScreenPositionOf(button.Node);
        for (var tap = 0; tap < Taps; tap++) play.Tap(position).Wait(SecondsBetweenTaps);
    }

    /// <summary>Returns the button of the first level, which is the first one with a text.</summary>
    static Button FindFirstLevel(World world) =>
        world.FindAll<Button>().First(button => button.IsUsable && button.Node.GetInChildren<Label>());
}

using Whale.TapGames.CattleDisc;

namespace Whale.Tests.Games;

public class CattleDiscTests
{
    /// <summary>Seconds after which a jumping cow is close enough to the rim to hit another cow.</summary>
    const float FlightSeconds = 0.4f;

    /// <summary>A cow can land if every other cow is farther away than this, in degrees around the planet.</summary>
    const float CollisionAngle = 22;

    readonly Play play = Play.Open(new CattleDiscScene()).Tap("开始");

    NiGameManager Game => play.Get<NiGameManager>();
    List<NiCattleController> Cows => play.World.FindAll<NiCattleController>();
    int Score => int.Parse(Game.scoreText.Text["分数: ".Length..]);

    [Fact]
    public void A_child_who_waits_for_a_gap_scores_many_times_as_much_as_blind_presses()
    {
        var lookingScores = new List<int>();
        var guessingScores = new List<int>();
        for (var round = 0; round < 5; round++)
        {
            lookingScores.Add(PlayRound(JumpIntoGap));
            guessingScores.Add(PlayRound(child => child.Hammer(Key.Space)));
        }
        Assert.InRange(lookingScores.Average(), 300, 3000);
        Assert.InRange(guessingScores.Average(), 0, lookingScores.Average() / 4);
    }

    int PlayRound(Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play);
        child.Play(60, () => act(child), until: () => !Game.IsPlaying);
        var score = Score;
        Game.LeaveRound();
        play.Frames(1).Tap("开始");
        return score;
    }

    [Fact]
    public void Ten_cows_in_a_row_score_180_points()
    {
        int[] pointsPerCow = [10, 10, 15, 15, 20, 20, 20, 20, 20, 30];
        var expectedScore = 0;
        foreach (var points in pointsPerCow)
        {
            play.Until(() => Game.launcher.nextCow.IsActiveInTree && !Game.IsTapLate && IsGapAhead(delay: 0));
            play.Tap(Key.Space);
            play.Tap(Key.Space); // has no effect, because the next cow isn't ready yet
            play.Wait(0.6f);
            expectedScore += points;
            Assert.Equal(expectedScore, Score);
        }
        Assert.Contains("连击: 10", play.Texts); // ten in a row
    }

    [Fact]
    public void Two_slow_taps_launch_only_one_cow()
    {
        var firstCows = Cows.Count;
        play.Until(() => Game.launcher.nextCow.IsActiveInTree && !Game.IsTapLate && IsGapAhead(delay: 0));
        for (var tap = 0; tap < 2; tap++)
        {
            play.Hold(Key.Space, isHeld: true);
            play.Wait(0.4f);
            play.Hold(Key.Space, isHeld: false);
            play.Wait(0.15f);
        }
        Assert.Equal(firstCows + 1, Cows.Count);
    }

    [Fact]
    public void After_a_collision_all_cows_stand_still_and_the_next_round_begins_with_two()
    {
        PressUntilCollision();
        play.Wait(1.2f); // until the two cows have stopped shaking
        var positions = Cows.ConvertAll(cow => cow.Node.Position2D);
        play.Wait(0.5f);
        Assert.Equal(positions, Cows.ConvertAll(cow => cow.Node.Position2D));

        play.Wait(1).Tap("再试一次");
        Assert.Equal(0, Score);
        Assert.Equal(2, Cows.Count);
    }

    void PressUntilCollision() => play.Until(() => !Game.IsPlaying, () => play.Tap(Key.Space));

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: JumpIntoGap, Score: () => Score) { IsOver = () => !Game.IsPlaying };

    void JumpIntoGap(SimulatedChild child)
    {
        if (IsGapAhead(child.Reaction)) child.Tap(Key.Space);
    }

    /// <summary>
    /// Returns whether a cow that jumps after this many seconds will land on the planet without hitting another cow.
    /// </summary>
    bool IsGapAhead(float delay)
    {
        return Cows.TrueForAll(IsFarFromLanding);

        bool IsFarFromLanding(NiCattleController cow)
        {
            // The new cow lands at an angle of 0.
            var angleAtLanding = Angles.Wrap(cow.Node.LocalAngle - cow.rotationSpeed * (delay + FlightSeconds));
            var angleToNewCow = MathF.Min(angleAtLanding, 360 - angleAtLanding);
            return angleToNewCow > CollisionAngle;
        }
    }
}

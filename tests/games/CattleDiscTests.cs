using Whale.TapGames.CattleDisc;

namespace Whale.Tests.Games;

public class CattleDiscTests
{
    const float FlightSeconds = 0.4f;

    readonly Play play = Play.Open(new CattleDiscScene()).Tap("开始");

    NiGameManager Game => play.Get<NiGameManager>();
    List<NiCattleController> Cows => play.World.FindAll<NiCattleController>();
    int Score => int.Parse(Game.scoreText.Text["分数: ".Length..]);

    internal GameTrial GameTrial => new(play, JumpIntoGap, () => Score) { IsOver = () => !Game.IsPlaying };

    [Fact]
    public void A_child_who_waits_for_a_gap_scores_many_times_as_much_as_blind_presses()
    {
        var (looking, guessing) = (new List<int>(), new List<int>());
        for (var round = 0; round < 5; round++)
        {
            looking.Add(PlayRound(JumpIntoGap));
            guessing.Add(PlayRound(child => child.Hammer(Key.Space)));
        }
        Assert.InRange(looking.Average(), 300, 3000);
        Assert.InRange(guessing.Average(), 0, looking.Average() / 4);
    }

    [Fact]
    public void Ten_cows_in_a_row_score_180_points_and_a_collision_ends_the_round()
    {
        foreach (var score in (int[])[10, 20, 35, 50, 70, 90, 110, 130, 150, 180])
        {
            play.Until(() => Game.launcher.next.IsActiveInTree && IsGapAhead(0));
            play.Tap(Key.Space).Tap(Key.Space).Wait(0.6f);
            Assert.Equal(score, Score);
        }
        Assert.Contains("连击: 10", play.Texts);
        play.Until(() => !Game.IsPlaying, () => play.Tap(Key.Space));
        play.Wait(1.2f);
        var positions = Cows.Select(cow => cow.Node.Position2D).ToList();
        play.Wait(0.5f);
        Assert.Equal(positions, Cows.Select(cow => cow.Node.Position2D));
        play.Wait(1).Tap("再试一次");
        Assert.Equal((0, 2), (Score, Cows.Count));
    }

    void JumpIntoGap(SimulatedChild child)
    {
        if (IsGapAhead(child.Reaction)) child.Tap(Key.Space);
    }

    /// <summary>
    /// Returns whether a cow that jumps after this many seconds will land on the rotating disc without hitting another cow.
    /// </summary>
    bool IsGapAhead(float delay) => Cows.TrueForAll(cow =>
    {
        var turn = Angles.Wrap(cow.Node.LocalAngle - cow.rotationSpeed * (delay + FlightSeconds));
        return MathF.Min(turn, 360 - turn) > 19;
    });

    int PlayRound(Action<SimulatedChild> want)
    {
        var child = new SimulatedChild(play);
        child.Play(60, () => want(child), until: () => !Game.IsPlaying);
        var score = Score;
        play.Tap(Key.Escape).Tap("开始");
        return score;
    }
}

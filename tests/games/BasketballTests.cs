using Whale.SportsBoard.Basketball;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class BasketballTests
{
    readonly Play play = Play.Open(new BasketballScene()).Tap("开始");

    Node Ring => play.Get<tlBasket>().Node;
    Node BallInHands => play.Get<tlInputManager>().ballSpawnPoint;

    bool IsOver => play.Texts.Any(text => text.StartsWith("进球"));
    int Score => int.Parse(play.Get<tlUIManager>().scoreText.Text);

    [Fact]
    public void A_child_who_drags_the_ball_to_the_ring_wins()
    {
        for (var round = 1; round <= 3; round++)
        {
            var child = new SimulatedChild(play, seed: round);
            child.Play(90, () => DragToRing(child), () => IsOver);
            Assert.InRange(Score, 6, 10);

            play.Wait(0.5f).Tap("再玩一次");
            Assert.Equal(0, Score);
            Assert.Contains("剩余：10/10", play.Texts);
        }
    }

    [Fact]
    public void Blind_taps_hardly_score()
    {
        var child = new SimulatedChild(play);
        child.Play(90, child.TapBlindly, () => IsOver);
        Assert.InRange(Score, 0, 2);
    }

    [Fact]
    public void A_child_who_looks_beats_a_player_who_always_drags_to_the_right() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "Basketball", againstBlindPlayer: "the same drag by <600, 0>");

    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.5f)]
    public void The_ball_follows_its_preview_line(float drag)
    {
        play.Get<tlInputManager>().drag = drag;
        var target = play.World.Viewport.WorldToScreen(new(3, 0, 0));
        play.Down(BallInHands);
        play.MoveTo(target).Frames(2);
        var previewLine = play.Get<Line>().Points.ToArray();
        Assert.Equal(BallInHands.Position2D, previewLine[0]);

        play.Up();
        var ball = play.Get<tlBasketball>().Node;
        for (var frame = 0; frame < 60; frame++)
        {
            play.Frames(1);
            var distanceFromLine = previewLine.Min(point => Vector2.Distance(point, ball.Position2D));
            Assert.InRange(distanceFromLine, 0, 0.15f);
        }
    }

    [Fact]
    public void A_flying_ball_disappears_when_the_child_leaves()
    {
        var ball = ThrowBall();
        play.Wait(1).Tap(Key.Escape).Wait(0.5f);
        play.Tap("开始").Wait(3);
        var isDestroyed = !ball;
        Assert.True(isDestroyed);
        Assert.Contains("剩余：10/10", play.Texts);
    }

    /// <summary>Throws the ball towards the middle of the screen.</summary>
    tlBasketball ThrowBall()
    {
        play.Down(BallInHands);
        play.MoveTo(Screen.Size / 2);
        play.Up();
        return play.Get<tlBasketball>();
    }

    /// <param name="x">Horizontal offset from the middle of the hoop to the point where the child lifts the finger, in units.</param>
    [Theory]
    [InlineData(-0.8f)]
    [InlineData(0.8f)]
    public void A_ball_that_is_released_at_an_edge_of_the_hoop_scores(float x)
    {
        var edge = Ring.Position + new Vector3(x, 0, 0);
        play.Down(BallInHands);
        play.MoveTo(play.World.Viewport.WorldToScreen(edge)).Frames(1);
        play.Up().Wait(2.5f);
        Assert.Equal(1, Score);
    }

    [Fact]
    public void The_guide_hand_is_gone_while_the_child_aims()
    {
        play.Until(() => play.World.Find<GuideHand>() != null);
        play.Down(BallInHands).MoveTo(Screen.Size / 2).Frames(2);
        Assert.Null(play.World.Find<GuideHand>());
    }

    [Fact]
    public void A_mere_tap_doesnt_throw_the_ball()
    {
        play.Tap(BallInHands).Wait(0.1f);
        Assert.True(BallInHands.IsActiveInTree);
    }

    [Theory]
    [InlineData(2, -5, 1)] // falls into the hoop
    [InlineData(-2, 9, 0)] // flies up through the hoop
    public void Only_a_ball_from_above_counts(float heightAboveRing, float verticalSpeed, int expectedScore)
    {
        var ball = ThrowBall();
        ball.Node.Position2D = Ring.Position2D + new Vector2(0, heightAboveRing);
        ball.body.Velocity = new(0, verticalSpeed);
        play.Wait(0.35f);
        Assert.Equal(expectedScore, Score);
    }

    [Theory]
    [InlineData(10, "S")]
    [InlineData(8, "A")]
    [InlineData(6, "B")]
    [InlineData(5, "C")]
    public void The_grade_depends_on_the_number_of_scored_balls(int scored, string expectedGrade) =>
        Assert.Equal(expectedGrade, tlGameManager.CalculateGrade(scored, total: 10));

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: DragToRing, Score: () => Score) { IsOver = () => IsOver };

    void DragToRing(SimulatedChild child)
    {
        if (BallInHands.IsActiveInTree) child.Drag(BallInHands, Ring);
    }
}

using Whale.SportsBoard.Basketball;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class BasketballTests
{
    readonly Play play = Play.Open(new BasketballScene()).Tap("开始");

    Node Ring => play.Get<tlBasket>().Node;
    Node Hands => play.Get<tlInputManager>().ballSpawnPoint;

    bool IsOver => play.Texts.Any(text => text.StartsWith("进球"));
    int Score => int.Parse(play.Get<tlUIManager>().scoreText.Text);

    internal GameTrial GameTrial => new(play, DragToRing, () => Score) { IsOver = () => IsOver };

    [Fact]
    public void A_child_who_drags_the_ball_to_the_ring_wins_and_blind_taps_dont()
    {
        for (var round = 1; round <= 3; round++)
        {
            var child = new SimulatedChild(play, round);
            child.Play(90, () => DragToRing(child), () => IsOver);
            Assert.InRange(Score, 6, 10);
            play.Wait(0.5f).Tap("再玩一次");
            Assert.Equal(0, Score);
            Assert.Contains("剩余：10/10", play.Texts);
        }
        var blind = new SimulatedChild(play);
        blind.Play(90, blind.TapBlindly, () => IsOver);
        Assert.InRange(Score, 0, 2);
        Assert.True(BlindPlayerList.IsBeaten("the same drag by <600, 0>", "Basketball"));
    }

    void DragToRing(SimulatedChild child)
    {
        if (Hands.IsActiveInTree) child.Drag(Hands, Ring);
    }

    [Fact]
    public void The_ball_follows_its_preview_line_and_disappears_when_the_child_leaves()
    {
        play.Down(Hands).MoveTo(play.World.Pointer.WorldToScreen(new(3, 0, 0))).Frames(2);
        var line = play.Get<Line>().Points.ToArray();
        Assert.Equal(Hands.Position2D, line[0]);
        play.Up();
        var ball = play.Get<tlBasketball>().Node;
        for (var i = 0; i < 60; i++)
        {
            play.Frames(1);
            Assert.InRange(line.Min(point => Vector2.Distance(point, ball.Position2D)), 0, 0.15f);
        }
        play.Tap(Key.Escape).Wait(0.5f).Tap("开始").Wait(3);
        Assert.False(ball);
        Assert.Contains("剩余：10/10", play.Texts);
    }

    [Theory]
    [InlineData(2, -5, 1)]
    [InlineData(-2, 9, 0)]
    public void Only_a_ball_from_above_counts(float height, float speed, int score)
    {
        play.Tap(Hands).Wait(0.1f);
        Assert.True(Hands.IsActiveInTree, "A mere tap threw the ball.");
        play.Down(Hands).MoveTo(Screen.Size / 2).Up();
        var ball = play.Get<tlBasketball>();
        ball.Node.Position2D = Ring.Position2D + new Vector2(0, height);
        ball.body.Velocity = new(0, speed);
        play.Wait(0.35f);
        Assert.Equal(score, Score);
    }

    [Theory]
    [InlineData(10, "S")]
    [InlineData(8, "A")]
    [InlineData(6, "B")]
    [InlineData(5, "C")]
    public void The_grade_depends_on_the_number_of_scored_balls(int scored, string grade) =>
        Assert.Equal(grade, tlGameManager.CalculateGrade(scored, 10));
}

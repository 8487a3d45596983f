using Whale.TapGames.BrickBreaker;

namespace Whale.Tests.Games;

/// <summary>
/// Keeps the paddle under the ball, but a little off-centre, so that the ball doesn't repeat the same path for ever.
/// </summary>
sealed class BrickBreakerPlayer(Play play)
{
    dzkPaddle_script Paddle => play.Get<dzkPaddle_script>();

    /// <summary>Changes slowly between -1 and 1, so that the ball hits the paddle at another point each time.</summary>
    float OffsetFromBall => MathF.Sin((float)play.World.Time.Now);

    /// <summary>Moves the paddle with the finger.</summary>
    public void FollowBall(SimulatedChild child)
    {
        var script = play.World.Find<dzkBall_script>();
        if (!script) return;
        var ball = script.Node;
        var ballXAfterReaction = ball.Position2D.X + ball.Get<Body2D>()!.Velocity.X * child.Reaction;
        var goalX = ballXAfterReaction + OffsetFromBall;

        var isPaddleFarAway = MathF.Abs(goalX - Paddle.Node.Position2D.X) > 1;
        if (isPaddleFarAway) child.Hold(play.World.Viewport.WorldToScreen(new(goalX, 0, 0)));
    }

    /// <summary>Moves the paddle with the arrow keys for one frame.</summary>
    public void FollowBallWithKeys()
    {
        var ball = play.Get<dzkBall_script>().Node;
        var offsetToBall = ball.Position2D.X - Paddle.Node.Position2D.X;
        var offsetToGoal = offsetToBall + OffsetFromBall;
        play.Hold(Key.Left, offsetToGoal < -0.6f);
        play.Hold(Key.Right, offsetToGoal > 0.6f);
        play.Frames(1);
    }
}

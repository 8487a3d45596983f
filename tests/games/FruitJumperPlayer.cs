using Whale.Runners.FruitJumper;

namespace Whale.Tests.Games;

/// <summary>Jumps over low balls, and uses the button for high jumps if a ball is higher.</summary>
sealed class FruitJumperPlayer(Play play)
{
    /// <summary>A simple jump is enough for balls below this height.</summary>
    const float MaxLowBallY = -1.1f;

    /// <summary>Balls above this height fly over the fruit.</summary>
    const float MaxDangerousBallY = -0.7f;

    public void JumpInTime(SimulatedChild child)
    {
        foreach (var ball in play.World.FindAll<ggtgObstacle>())
        {
            var ballY = ball.Node.Position2D.Y;
            var secondsLeft = SecondsToFruit(ball) - child.Reaction;
            var isLow = ballY < MaxLowBallY;
            var isHigher = ballY is > MaxLowBallY and < MaxDangerousBallY;
            var needsJump = isLow && secondsLeft is > 0.2f and < 0.42f;
            var needsHighJump = isHigher && secondsLeft is > 0.3f and < 0.6f;
            // While the guide hand is visible, a ball stops in front of the fruit until it jumps.
            if (ball.IsWaiting || needsJump) child.Tap(Key.Space);
            else if (needsHighJump) child.Tap(play.Get<ggtgGameManager>().jumpButton);
        }
    }

    /// <summary>Returns the seconds until a ball reaches the fruit, which is at x = 0. Negative once the ball has passed.</summary>
    static float SecondsToFruit(ggtgObstacle ball)
    {
        var offsetToFruit = -ball.Node.Position2D.X;
        var distanceToFruit = offsetToFruit * ball.moveDirection;
        return distanceToFruit / ball.moveSpeed;
    }
}

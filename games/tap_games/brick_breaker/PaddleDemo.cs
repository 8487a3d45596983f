namespace Whale.TapGames.BrickBreaker;

/// <summary>The guide hand drags the paddle to where the ball comes down, alternately on the right and on the left.</summary>
sealed class PaddleDemo : Demo
{
    /// <summary>Distance from the middle to where the ball hits the paddle, on the right or on the left.</summary>
    const float SideDistance = 210;

    /// <summary>Vertical position of the ball when it hits the paddle.</summary>
    const float PaddleHitY = -52;

    /// <summary>Vertical position of the ball when it hits the bricks.</summary>
    const float BrickHitY = 30;

    static readonly Art Bricks = Props.Preview(BrickPicture.All[0]);

    protected override float PressSeconds => 0.9f;

    protected override void Draw(Painter painter)
    {
        var endX = Repetition % 2 == 0 ? SideDistance : -SideDistance;
        var paddleX = float.Lerp(-endX, endX, Ease.Smooth(PressProgress));
        painter.RoundedRect(Area, Theme.Radius, Theme.Night);
        painter.Draw(Bricks, Rect.Around(new(0, 118), new(270, 141)));
        painter.Draw(Props.Ball, Rect.Around(BallPosition(endX), new(36)));
        painter.Draw(Props.Paddle, Rect.Around(new(paddleX, PaddleHitY - 34), new(240, 30)));
        DrawHand(painter, new(paddleX, PaddleHitY - 40));
    }

    /// <param name="endX">Horizontal position to which the hand drags the paddle. The paddle comes from the other side.</param>
    Vector2 BallPosition(float endX)
    {
        var brickHit = new Vector2(0, BrickHitY);
        if (LoopProgress < PressStart) return Vector2.Lerp(new(-endX, PaddleHitY), brickHit, Progress(0, PressStart));
        // The hand drags the paddle while the ball comes down, so both have the same progress.
        if (LoopProgress < PressEnd) return Vector2.Lerp(brickHit, new(endX, PaddleHitY), PressProgress);

        // Until the demo repeats, the ball bounces once on the paddle.
        var bounceProgress = Progress(PressEnd, 1);
        return new(endX, float.Lerp(PaddleHitY, BrickHitY, MathF.Sin(bounceProgress * MathF.PI)));
    }
}

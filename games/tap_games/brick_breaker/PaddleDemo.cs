namespace Whale.TapGames.BrickBreaker;

/// <summary>The guide hand drags the paddle to where the ball comes down, alternately on the right and on the left.</summary>
sealed class PaddleDemo : Demo
{
    const float Aside = 210;
    const float Low = -52;
    const float High = 30;

    /// <summary>The hand starts to drag the paddle after this fraction of the demo.</summary>
    const float Begin = 0.37f;

    const float End = 0.71f;

    static readonly Art Bricks = Props.Preview(BrickPicture.All[0]);

    protected override float PressSeconds => 0.9f;

    protected override void Draw(Painter painter)
    {
        var side = Repetition % 2 == 0 ? Aside : -Aside;
        var paddle = float.Lerp(-side, side, Ease.Smooth(PressProgress));
        painter.RoundedRect(Area, Theme.Radius, Theme.Night);
        painter.Draw(Bricks, Rect.Around(new(0, 118), new(270, 141)));
        painter.Draw(Props.Ball, Rect.Around(BallPosition(side), new(36)));
        painter.Draw(Props.Paddle, Rect.Around(new(paddle, Low - 34), new(240, 30)));
        DrawHand(painter, new(paddle, Low - 40));
    }

    Vector2 BallPosition(float side) => LoopProgress switch
    {
        < Begin => Vector2.Lerp(new(-side, Low), new(0, High), LoopProgress / Begin),
        < End => Vector2.Lerp(new(0, High), new(side, Low), PressProgress),
        _ => new(side, float.Lerp(Low, High, MathF.Sin((LoopProgress - End) / (1 - End) * MathF.PI))),
    };
}

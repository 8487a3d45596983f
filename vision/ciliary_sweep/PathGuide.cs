namespace Whale.Vision.CiliarySweep;

/// <summary>Marks the path of the ball with a grey line, and both ends with red circles. Its node has to be at the world's origin.</summary>
sealed class PathGuide : Drawable
{
    const float EndRadius = 0.1f;
    const float LineWidth = 0.03f;

    public required JiBallMovement Ball { get; init; }

    protected override void Draw(Painter painter)
    {
        var ballY = Ball.Node.Position.Y;
        var leftEnd = new Vector2(Ball.leftBoundary, ballY);
        var rightEnd = new Vector2(Ball.rightBoundary, ballY);
        painter.Line(leftEnd, rightEnd, LineWidth, Theme.Grey);
        DrawEnd(leftEnd);
        DrawEnd(rightEnd);

        void DrawEnd(Vector2 center) =>
            painter.RoundedOutline(Rect.Around(center, new(2 * EndRadius)), EndRadius, LineWidth, Theme.Red);
    }
}

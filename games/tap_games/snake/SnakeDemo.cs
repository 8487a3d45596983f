namespace Whale.TapGames.Snake;

/// <summary>The guide hand points at an apple, and the snake goes there.</summary>
sealed class SnakeDemo : Demo
{
    /// <summary>Distance that the head covers, first to the right and then up to the apple.</summary>
    const float PathLength = 450;

    /// <summary>Distance that the head covers until it turns up.</summary>
    const float DistanceToCorner = 270;

    static readonly Art Board = Props.Board(9, 3);
    static readonly Vector2 ApplePosition = new(180, 90);

    /// <summary>Position at which the snake turns up.</summary>
    static readonly Vector2 Corner = new(180, -90);

    protected override float PressSeconds => 1.4f;

    protected override void Draw(Painter painter)
    {
        painter.Draw(Board, Rect.Around(default, new(855, 315)));
        var pathProgress = PressProgress; // The snake moves while the hand presses.
        var isEaten = pathProgress == 1;
        if (!isEaten) painter.Draw(Props.Apples[0], Rect.Around(ApplePosition, new(120)));

        // The head is drawn last, so that it covers the body.
        var headDistance = pathProgress * PathLength;
        for (var part = 3; part > 0; part--)
        {
            painter.SetOrigin(PathPosition(headDistance - part * 80));
            painter.Draw(Props.Body, Rect.Around(default, new(100)));
        }
        var hasPassedCorner = headDistance >= DistanceToCorner;
        painter.SetOrigin(PathPosition(headDistance), hasPassedCorner ? 0 : -90);
        painter.Draw(Props.Head, Rect.Around(default, new(120)));

        painter.SetOrigin(default);
        DrawHand(painter, ApplePosition);
    }

    /// <summary>Returns the position on the snake's path after this distance.</summary>
    static Vector2 PathPosition(float distance) => distance < DistanceToCorner
        ? new Vector2(Corner.X - DistanceToCorner + distance, Corner.Y)
        : Corner + new Vector2(0, distance - DistanceToCorner);
}

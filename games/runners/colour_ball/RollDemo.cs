namespace Whale.Runners.ColourBall;

/// <summary>
/// The ball rolls through a gate, which changes its colour. The hand swipes, and the ball hits another ball of the new colour.
/// </summary>
sealed class RollDemo : Demo
{
    const float LaneWidth = 130;
    const float BallSize = 92;

    /// <summary>Distance from the gate to the row of balls behind it.</summary>
    const float RowDistance = 240;

    /// <summary>The ball passes the gate after this fraction of the demo.</summary>
    const float GateProgress = 0.36f;

    /// <summary>Distance that the ball rolls during the demo.</summary>
    const float TotalDistance = 700;

    /// <summary>Provides the colours of the balls.</summary>
    public required JsGameManager Game { get; init; }

    protected override float PressSeconds => 0.6f;

    protected override void Draw(Painter painter)
    {
        // The ball is blue at first, so the gate has one of the other two colours. They alternate with each repetition.
        var isEven = Repetition % 2 == 0;
        var newColor = isEven ? Game.purpleColor : Game.greenColor;
        var direction = isEven ? 1 : -1;

        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#58BDF5"));
        for (var lane = -1; lane <= 1; lane++)
        {
            var color = Color.Hex(lane == 0 ? "#F3FAFF" : "#DDEFFB");
            painter.Fill(Rect.Around(new(lane * LaneWidth, 0), new(LaneWidth, Area.Size.Y)), color);
        }

        // The ball stays at the same height, and the track moves down. The distance is negative before the ball reaches the gate.
        var ballY = Area.Min.Y + 70;
        var distanceFromGate = (LoopProgress - GateProgress) * TotalDistance;
        painter.RoundedRect(Rect.Around(new(0, ballY - distanceFromGate), new(LaneWidth * 3 + 40, 34)), 17, newColor);
        DrawRow(painter, ballY + RowDistance - distanceFromGate, newColor, direction, isTaken: distanceFromGate > RowDistance);

        // The ball begins to change lanes after 40 % of the press, and takes a third of the press for it.
        var laneChange = Ease.Smooth(Math.Clamp((PressProgress - 0.4f) * 3, 0, 1));
        var ballColor = distanceFromGate < 0 ? Game.blueColor : newColor;
        DrawBall(painter, new(direction * LaneWidth * laneChange, ballY), ballColor);
        DrawHand(painter, new(300 + direction * 90 * (PressProgress - 0.5f), -40));
    }

    /// <summary>
    /// Draws a ball of each colour. The one that matches the player's ball is on one side, and the others are in the other lanes.
    /// </summary>
    /// <param name="side">1 if the matching ball is on the right, or -1 if it is on the left.</param>
    /// <param name="isTaken">Whether the player's ball has already hit the matching one.</param>
    void DrawRow(Painter painter, float y, Color matchingColor, int side, bool isTaken)
    {
        var isMiddleFree = true;
        foreach (var color in Game.Colors)
        {
            if (color == matchingColor)
            {
                if (!isTaken) DrawBall(painter, new(side * LaneWidth, y), color);
                continue;
            }
            // The first of the other balls is in the middle, and the second one opposite the matching ball.
            var lane = isMiddleFree ? 0 : -side;
            isMiddleFree = false;
            DrawBall(painter, new(lane * LaneWidth, y), color);
        }
    }

    static void DrawBall(Painter painter, Vector2 position, Color color) =>
        painter.Draw(Props.Ball, Rect.Around(position, new(BallSize)), color: color);
}

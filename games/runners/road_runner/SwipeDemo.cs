namespace Whale.Runners.RoadRunner;

/// <summary>The hand swipes to the side, and the child's car passes another one. Then the hand swipes up, and the car speeds up.</summary>
sealed class SwipeDemo : Demo
{
    const float LaneWidth = 260;

    /// <summary>Distance between the white marks in a line.</summary>
    const int MarkDistance = 90;

    static readonly Art ChildsCar = Props.Car("#FF5A5F");
    static readonly Art Other = Props.Car("#B07CFF");

    protected override float PressSeconds => 0.7f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, 40, Color.Hex("#8C9AC0"));
        DrawLaneMarks(painter);
        // The other car has only just appeared when the hand swipes, because a child who copies the hand reacts late.
        painter.Draw(Other, Rect.Around(new(0, 430 - LoopProgress * 660), new(130)));

        var progress = Ease.Smooth(PressProgress);
        var speedsUp = Repetition % 2 == 1;
        var positionInLaneChange = new Vector2(LaneWidth * progress, -70);
        // The car speeds up in the lane to which it has changed in the previous repetition.
        var positionInSpeedUp = new Vector2(LaneWidth, -70 + 130 * progress);
        var carPosition = speedsUp ? positionInSpeedUp : positionInLaneChange;
        if (speedsUp && IsPressing) DrawSpeedLines(painter, carPosition);
        painter.Draw(ChildsCar, Rect.Around(carPosition, new(140)));
        DrawHand(painter, carPosition + new Vector2(40, -25));
    }

    /// <summary>Draws the broken lines between the lanes. They move down, so that the cars seem to drive.</summary>
    void DrawLaneMarks(Painter painter)
    {
        // The marks move by a whole number of distances, so that there is no jump when the demo is repeated.
        const int movedDistance = 4 * MarkDistance;
        var offset = LoopProgress * movedDistance % MarkDistance;
        foreach (var x in new[] { -0.5f * LaneWidth, 0.5f * LaneWidth })
        {
            for (var row = -2; row < 3; row++)
            {
                var position = new Vector2(x, row * MarkDistance - offset);
                painter.RoundedRect(Rect.Around(position, new(12, 46)), 6, Theme.White);
            }
        }
    }

    static void DrawSpeedLines(Painter painter, Vector2 carPosition)
    {
        for (var x = -45; x <= 45; x += 45)
        {
            var position = carPosition + new Vector2(x, -110);
            painter.RoundedRect(Rect.Around(position, new(10, 70)), 5, Theme.White);
        }
    }
}

namespace Whale.SportsBoard.Basketball;

/// <summary>The guide hand drags from the ball to the hoop and lets go. The ball then flies into the basket.</summary>
sealed class ThrowDemo : Demo
{
    /// <summary>The ball is in the basket after this fraction of the demo. It begins to fly when the hand lets go.</summary>
    const float FlightEnd = 0.97f;

    const float FlightHeight = 130;

    static readonly Vector2 Start = new(-330, -110);
    static readonly Vector2 Ring = new(250, 20);

    protected override float PressSeconds => 0.9f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Scenery.Meadow.TopColor);
        painter.Draw(Props.Backboard, Rect.Around(Ring + new Vector2(105, 50), new(42, 224)));
        painter.Draw(Props.RingBack, Rect.Around(Ring + new Vector2(0, 5), new(165, 30)));

        var isDragging = PressProgress is > 0 and < 1;
        if (isDragging)
        {
            for (var dot = 1; dot < 10; dot++) painter.Circle(PositionInFlight(dot / 10f), width: 18, Theme.White);
        }
        var flightProgress = Progress(PressEnd, FlightEnd);
        painter.Draw(Props.Ball, Rect.Around(PositionInFlight(flightProgress), new(90)));
        painter.Draw(Props.Net, Rect.Around(Ring - new Vector2(0, 62), new(165, 150)));
        DrawHand(painter, Vector2.Lerp(Start, Ring, PressProgress));
    }

    /// <summary>Returns a point of the parabola on which the ball flies.</summary>
    static Vector2 PositionInFlight(float progress)
    {
        var height = 4 * FlightHeight * progress * (1 - progress);
        return Vector2.Lerp(Start, Ring, progress) + new Vector2(0, height);
    }
}

namespace Whale.SportsBoard.Basketball;

/// <summary>The guide hand drags from the ball to the hoop and lets go. The ball then flies into the basket.</summary>
sealed class ThrowDemo : Demo
{
    const float DragSeconds = 0.9f;

    /// <summary>The ball starts to fly after this fraction of the demo.</summary>
    const float Thrown = 0.711f;

    static readonly Vector2 Start = new(-330, -110), Ring = new(250, 20);

    protected override float PressSeconds => DragSeconds;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Scenery.Meadow.TopColor);
        painter.Draw(Props.Backboard, Rect.Around(Ring + new Vector2(105, 50), new(42, 224)));
        painter.Draw(Props.RingBack, Rect.Around(Ring + new Vector2(0, 5), new(165, 30)));
        var flight = Math.Clamp((LoopProgress - Thrown) / (0.97f - Thrown), 0, 1);
        if (PressProgress is > 0 and < 1)
            for (var dot = 1; dot < 10; dot++) painter.Circle(Arc(dot / 10f), 18, Theme.White);
        painter.Draw(Props.Ball, Rect.Around(Arc(flight), new(90)));
        painter.Draw(Props.Net, Rect.Around(Ring - new Vector2(0, 62), new(165, 150)));
        DrawHand(painter, Vector2.Lerp(Start, Ring, PressProgress));
    }

    static Vector2 Arc(float fraction) => Vector2.Lerp(Start, Ring, fraction) + new Vector2(0, 4 * 130 * fraction * (1 - fraction));
}

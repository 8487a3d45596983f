namespace Whale.TapGames.StopWatch;

/// <summary>The beads light up one by one, and the guide hand taps when the star is reached.</summary>
sealed class StoppingDemo : Demo
{
    const int Beads = 40;
    const float Radius = 150;

    /// <summary>Progress of the demo, from 0 to 1, at which the guide hand stops the watch.</summary>
    const float Stop = 0.46f;

    static readonly Vector2 Center = new(-150, 0);
    static readonly Art Star = Art.Emoji("star");
    static readonly Art Palm = Art.Emoji("raised-hand");

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        painter.Circle(Center, 370, Theme.White);
        var passed = MathF.Min(1, LoopProgress / Stop) * Beads;
        for (var bead = 1; bead < Beads; bead++) painter.Circle(Spot(bead), 16, bead <= passed ? Theme.Amber : Theme.Mist);
        painter.Draw(Star, Rect.Around(Spot(Beads), new(passed == Beads ? 120 : 84)));
        painter.Line(Center, Vector2.Lerp(Center, Spot(passed), 0.75f), 16, Theme.Coral);
        painter.Circle(Center, 34, Theme.Ink);
        DrawButton(painter, new(190, 10), Palm, Theme.Red, IsTapping);
        DrawHand(painter, new(190, -10));
    }

    static Vector2 Spot(float bead) => Center + Angles.Direction(90 - bead * 360 / Beads) * Radius;
}

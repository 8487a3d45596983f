namespace Whale.TapGames.StopWatch;

/// <summary>The beads light up one by one, and the guide hand taps when the star is reached.</summary>
sealed class StoppingDemo : Demo
{
    /// <summary>Number of beads, including the star at the top.</summary>
    const int BeadCount = 40;

    /// <summary>Radius of the ring of beads.</summary>
    const float RingRadius = 150;

    static readonly Vector2 Center = new(-150, 0);
    static readonly Art Star = Art.Emoji("star");
    static readonly Art Palm = Art.Emoji("raised-hand");

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        painter.Circle(Center, width: 370, Theme.White);
        var passedBeads = Progress(from: 0, to: PressStart) * BeadCount;
        for (var bead = 1; bead < BeadCount; bead++)
        {
            var hasPassed = bead <= passedBeads;
            painter.Circle(Spot(bead), 16, hasPassed ? Theme.Amber : Theme.Mist);
        }

        var isStarReached = passedBeads == BeadCount;
        painter.Draw(Star, Rect.Around(Spot(BeadCount), new(isStarReached ? 120 : 84)));
        var pointerTip = Vector2.Lerp(Center, Spot(passedBeads), 0.75f);
        painter.Line(Center, pointerTip, 16, Theme.Coral);
        painter.Circle(Center, 34, Theme.Ink);
        DrawButton(painter, new(190, 10), Palm, Theme.Red, IsPressing);
        DrawHand(painter, new(190, -10));
    }

    /// <summary>Returns the position of a bead. The beads are counted clockwise, starting at the top.</summary>
    static Vector2 Spot(float bead) => Center + Angles.Direction(90 - bead * 360 / BeadCount) * RingRadius;
}

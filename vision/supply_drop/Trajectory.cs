namespace Whale.Vision.SupplyDrop;

/// <summary>Shows the path of a falling box as dots. They appear only after the tap, or they would seem to show when to tap.</summary>
sealed class Trajectory : Drawable
{
    const float SecondsBetweenDots = 0.05f;

    /// <summary>
    /// Seconds between the drop and the moment at which the box passes the first dot. Earlier dots would cover the aircraft.
    /// </summary>
    const float FirstDot = 0.35f;

    /// <summary>Initial velocity in units per second, and acceleration in units per second squared.</summary>
    public required Vector2 Velocity, Gravity;

    /// <summary>Seconds until the box lands.</summary>
    public required float Seconds;

    protected override void Draw(Painter painter)
    {
        if (!World.FindAll<jhfkSupplyBox>().Exists(box => box.IsFalling)) return;
        for (var time = FirstDot; time < Seconds; time += SecondsBetweenDots)
            painter.Circle(Velocity * time + Gravity * time * time / 2, 0.14f, Theme.White.WithAlpha(0.5f));
    }
}

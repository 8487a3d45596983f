namespace Whale.Vision.SupplyDrop;

/// <summary>
/// Shows the path of a falling box as dots. The dots are hidden until the child taps, so that nobody mistakes them for a signal to tap.
/// </summary>
sealed class Trajectory : Drawable
{
    const float SecondsBetweenDots = 0.05f;

    /// <summary>The first dot marks the position of the box after this many seconds. An earlier dot would cover the aircraft.</summary>
    const float FirstDot = 0.35f;

    /// <summary>Initial velocity in units per second, and acceleration in units per second squared.</summary>
    public required Vector2 Velocity, Gravity;

    /// <summary>Duration of the fall in seconds.</summary>
    public required float Seconds;

    protected override void Draw(Painter painter)
    {
        if (!World.FindAll<jhfkSupplyBox>().Exists(box => box.IsFalling)) return;
        for (var time = FirstDot; time < Seconds; time += SecondsBetweenDots)
            painter.Circle(Velocity * time + Gravity * time * time / 2, 0.14f, Theme.White.WithAlpha(0.5f));
    }
}

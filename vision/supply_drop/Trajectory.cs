namespace Whale.Vision.SupplyDrop;

/// <summary>
/// Shows the path of a falling box as dots. The dots are hidden until the child taps, so that nobody mistakes them for a signal to tap.
/// </summary>
sealed class Trajectory : Drawable
{
    const float SecondsBetweenDots = 0.05f;

    /// <summary>The first dot marks the position of the box after this many seconds. An earlier dot would cover the aircraft.</summary>
    const float SecondsBeforeFirstDot = 0.35f;

    /// <summary>Initial velocity in units per second.</summary>
    public required Vector2 Velocity;

    /// <summary>Acceleration in units per second squared.</summary>
    public required Vector2 Gravity;

    /// <summary>Duration of the fall in seconds.</summary>
    public required float Seconds;

    protected override void Draw(Painter painter)
    {
        var isBoxFalling = World.FindAll<jhfkSupplyBox>().Exists(box => box.IsFalling);
        if (!isBoxFalling) return;
        for (var time = SecondsBeforeFirstDot; time < Seconds; time += SecondsBetweenDots)
        {
            var position = Velocity * time + Gravity * time * time / 2;
            painter.Circle(position, 0.14f, Theme.White.WithAlpha(0.5f));
        }
    }
}

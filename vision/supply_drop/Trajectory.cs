namespace Whale.Vision.SupplyDrop;

/// <summary>
/// Shows the path of a falling box as dots. The dots are hidden until the child taps, so that nobody mistakes them for a signal to tap.
/// </summary>
sealed class Trajectory : Drawable
{
    const float SecondsBetweenDots = 0.05f;

    /// <summary>The first dot marks the position of the box after this many seconds. An earlier dot would cover the aircraft.</summary>
    const float SecondsBeforeFirstDot = 0.35f;

    /// <summary>Drops the boxes.</summary>
    public required jhfkPlaneController Plane { get; init; }

    protected override void Draw(Painter painter)
    {
        var isBoxFalling = World.FindAll<jhfkSupplyBox>().Exists(box => box.IsFalling);
        if (!isBoxFalling) return;
        var fallSeconds = Plane.FallSeconds;
        for (var time = SecondsBeforeFirstDot; time < fallSeconds; time += SecondsBetweenDots)
        {
            var position = Plane.throwVelocity * time + Plane.BoxAcceleration * time * time / 2;
            painter.Circle(position, 0.14f, Theme.White.WithAlpha(0.5f));
        }
    }
}

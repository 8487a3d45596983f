namespace Whale.Vision.SupplyDrop;

/// <summary>Shows the path of a box as dots, but only after the tap. Otherwise, a child could take the dots as the sign to tap.</summary>
sealed class Trajectory : Drawable
{
    const float SecondsBetweenDots = 0.05f;

    /// <summary>Seconds between the drop and the first dot. Otherwise, the dots would cover the aircraft.</summary>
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

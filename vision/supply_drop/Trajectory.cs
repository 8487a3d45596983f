namespace Whale.Vision.SupplyDrop;

/// <summary>Shows with dots how a box falls, from the tap on: before, they would seem to tell when to tap.</summary>
sealed class Trajectory : Drawable
{
    const float SecondsBetweenDots = 0.05f;

    /// <summary>From here on it is clear of the planes, which nothing may lie over.</summary>
    const float FirstDot = 0.35f;

    /// <summary>Units a second at the start, and what is added to them in each second.</summary>
    public required Vector2 Velocity, Gravity;

    /// <summary>Until it lands.</summary>
    public required float Seconds;

    protected override void Draw(Painter painter)
    {
        if (!World.FindAll<jhfkSupplyBox>().Exists(box => box.IsFalling)) return;
        for (var time = FirstDot; time < Seconds; time += SecondsBetweenDots)
            painter.Circle(Velocity * time + Gravity * time * time / 2, 0.14f, Theme.White.WithAlpha(0.5f));
    }
}

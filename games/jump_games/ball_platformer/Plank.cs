namespace Whale.Jumps.BallPlatformer;

/// <summary>Draws a sliding platform.</summary>
sealed class Plank : Drawable
{
    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, 0.2f, Theme.DarkerShade(Theme.Amber));
        painter.RoundedRect(Area.Grown(-0.1f), 0.14f, Theme.Amber);
    }
}

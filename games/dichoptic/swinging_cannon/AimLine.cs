namespace Whale.Dichoptic.SwingingCannon;

/// <summary>Dots that show the path of the next ball, starting at the muzzle of the cannon.</summary>
public sealed class AimLine : Drawable
{
    const float Length = 8;

    /// <summary>Distance between neighbouring dots.</summary>
    const float DotSpacing = 0.5f;

    protected override void Draw(Painter painter)
    {
        for (var y = DotSpacing; y < Length; y += DotSpacing) painter.Circle(new Vector2(0, y), 0.14f, Theme.White);
    }
}

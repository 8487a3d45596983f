namespace Whale.Dichoptic.SwingingCannon;

/// <summary>Dots that show the path of the next ball, starting at the muzzle of the cannon.</summary>
public sealed class AimLine : Drawable
{
    const float Length = 8, Gap = 0.5f;

    protected override void Draw(Painter painter)
    {
        for (var distance = Gap; distance < Length; distance += Gap) painter.Circle(new Vector2(0, distance), 0.14f, Theme.White);
    }
}

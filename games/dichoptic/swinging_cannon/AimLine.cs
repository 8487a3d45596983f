namespace Whale.Dichoptic.SwingingCannon;

/// <summary>Dots from the mouth of the cannon on, along the way of the next ball.</summary>
public sealed class AimLine : Drawable
{
    const float Length = 8, Gap = 0.5f;

    protected override void Draw(Painter painter)
    {
        for (var way = Gap; way < Length; way += Gap) painter.Disc(new Vector2(0, way), 0.14f, Theme.White);
    }
}

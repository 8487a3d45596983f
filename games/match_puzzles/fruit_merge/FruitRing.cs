namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>All fruits in a ring, clockwise from the smallest to the largest: what becomes of what.</summary>
public sealed class FruitRing : Drawable
{
    const float Band = 130;

    protected override void Draw(Painter painter)
    {
        painter.Rim(Area, Area.Size.X / 2, Band, Theme.White.WithAlpha(0.6f));
        var radius = (Area.Size.X - Band) / 2;
        var angle = 65f;
        for (var i = 0; i < FruitKind.All.Count; i++)
        {
            var size = 78 + 8 * i;
            var half = size / radius / 2 * Angles.Degrees;
            angle -= half;
            var place = Rect.Around(Angles.Direction(angle) * radius, new Vector2(size * FruitPictures.Margin));
            painter.Draw(FruitKind.All[i].Picture, place);
            angle -= half;
        }
    }
}

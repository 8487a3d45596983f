namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>
/// Shows all fruits on a long oval band, clockwise from the smallest to the largest. Two of a kind merge into the next one.
/// </summary>
public sealed class FruitRing : Drawable
{
    const float Band = 118;

    protected override void Draw(Painter painter)
    {
        painter.RoundedOutline(Area, Area.Size.X / 2, Band, Theme.White.WithAlpha(0.6f));
        var distance = 0f;
        for (var i = 0; i < FruitKind.All.Count; i++)
        {
            var size = 70 + 8 * i;
            painter.Draw(FruitKind.All[i].Picture, Rect.Around(PositionAt(distance + size / 2f), new Vector2(size * FruitPictures.Scale)));
            distance += size;
        }
    }

    /// <summary>Returns a point on the centre line of the oval band. The distance is measured clockwise from the top.</summary>
    Vector2 PositionAt(float distance)
    {
        var radius = (Area.Size.X - Band) / 2;
        var (side, arc) = (Area.Size.Y - Area.Size.X, MathF.PI * radius);
        var half = distance + arc / 2;
        var isBack = half > arc + side;
        if (isBack) half -= arc + side;
        var position = half < arc ? Angles.Direction(180 - half / radius * Angles.ToDegrees) * radius + new Vector2(0, side / 2) : new Vector2(radius, side / 2 - (half - arc));
        return isBack ? -position : position;
    }
}

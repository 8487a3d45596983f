namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>
/// Shows all fruits on a long oval band, clockwise from the smallest to the largest. Two of a kind merge into the next one.
/// </summary>
public sealed class FruitRing : Drawable
{
    const float BandWidth = 118;

    protected override void Draw(Painter painter)
    {
        painter.RoundedOutline(Area, Area.Size.X / 2, BandWidth, Theme.White.WithAlpha(0.6f));
        var distance = 0f;
        for (var i = 0; i < FruitKind.All.Count; i++)
        {
            var diameter = 70 + 8 * i;
            var center = PositionAt(distance + diameter / 2f);
            painter.Draw(FruitKind.All[i].Picture, Rect.Around(center, new Vector2(FruitPictures.SizeFor(diameter))));
            distance += diameter;
        }
    }

    /// <summary>Returns a point on the centre line of the oval band. The distance is measured clockwise from the top.</summary>
    Vector2 PositionAt(float distance)
    {
        var radius = (Area.Size.X - BandWidth) / 2;
        var arcLength = MathF.PI * radius;
        var sideLength = Area.Size.Y - Area.Size.X;

        // The first half of the band consists of the upper arc and the right side. It begins at the left end of the arc.
        var halfLength = arcLength + sideLength;
        var distanceFromLeftToTop = arcLength / 2;
        var distanceFromLeft = distance + distanceFromLeftToTop;
        var isInSecondHalf = distanceFromLeft > halfLength;
        var distanceInHalf = isInSecondHalf ? distanceFromLeft - halfLength : distanceFromLeft;

        Vector2 position;
        if (distanceInHalf < arcLength)
        {
            var angle = 180 - distanceInHalf / radius * Angles.ToDegrees;
            position = Angles.Direction(angle) * radius + new Vector2(0, sideLength / 2);
        }
        else
        {
            position = new(radius, sideLength / 2 - (distanceInHalf - arcLength));
        }
        // The second half is the first one, rotated by 180°.
        return isInSecondHalf ? -position : position;
    }
}

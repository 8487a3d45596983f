namespace Whale.Kit;

/// <summary>Records where objects are on the screen, and finds the position at which a card hides the least of them.</summary>
sealed class FreeSpace
{
    /// <summary>Points between the card and the edge of the screen.</summary>
    const float Margin = 16;

    /// <summary>Points around the card that should be empty too, because objects move.</summary>
    const float SafetyMargin = 110;

    /// <summary>Cost of an object within that margin, compared with one behind the card.</summary>
    const float MarginWeight = 0.12f;

    /// <summary>Cost of a card in the middle of the screen, where most happens.</summary>
    const float CenterWeight = 3;

    /// <summary>Number of positions that are tried across and down the screen.</summary>
    const int Columns = 17, Rows = 11;

    /// <summary>Cost of hiding a text. A plain picture costs 1.</summary>
    const int Readable = 3;

    /// <summary>Cost of hiding an object that the player can touch.</summary>
    const int Touchable = 8;

    /// <summary>Possible widths of the card. A narrower card costs more, so that it is only used if it hides less.</summary>
    static readonly (float Width, float Loss)[] Sizes = [(440, 0), (370, 0.2f), (310, 0.4f)];

    /// <summary>The recorded objects. One that moves is recorded at several positions, because it may pass there again.</summary>
    readonly HashSet<(Rect Area, int Weight)> seen = [];

    public void Clear() => seen.Clear();

    public void LookAround(World world)
    {
        foreach (var drawable in world.FindAll<Drawable>())
            if (drawable is not Backdrop) seen.Add((VisibleArea.OfUI(drawable.Node), WeightOf(drawable)));
    }

    /// <param name="size">Size of the card at a zoom of 1.</param>
    public (float Zoom, Vector2 Position) Find(Vector2 size)
    {
        var spots =
            from kind in Sizes
            let zoom = kind.Width / size.X
            let reach = (Screen.Size - size * zoom) / 2 - new Vector2(Margin)
            from column in Enumerable.Range(0, Columns)
            from row in Enumerable.Range(0, Rows)
            let offset = new Vector2(column * 2f / (Columns - 1) - 1, row * 2f / (Rows - 1) - 1)
            let card = Rect.Around(offset * reach, size * zoom)
            let inside = (1 - MathF.Abs(offset.X)) * (1 - MathF.Abs(offset.Y))
            select (zoom, card.Center, Cost: kind.Loss + inside * CenterWeight + Hidden(card) + Near(card));
        var (bestZoom, best, _) = spots.MinBy(spot => spot.Cost);
        return (bestZoom, best);
    }

    static int WeightOf(Drawable drawable)
    {
        for (var node = drawable.Node; node; node = node.Parent)
            if (node.HandlesPointer || node.Get<Collider>() || node.Get<Canvas>() is { HidesPressesFromGame: true }) return Touchable;
        return drawable is Label ? Readable : 1;
    }

    /// <summary>Returns the cost of what the card hides. An object that is half hidden costs nearly as much as a whole one.</summary>
    float Hidden(Rect card) => Sum(card, MathF.Sqrt);

    float Near(Rect card) => Sum(card.Grown(SafetyMargin), static fraction => fraction) * MarginWeight;

    float Sum(Rect card, Func<float, float> loss)
    {
        var sum = 0f;
        foreach (var (area, weight) in seen)
            if (area.Overlaps(card)) sum += weight * loss(Overlap(area, card));
        return sum;
    }

    /// <summary>Returns which fraction of the smaller rectangle lies in the other one.</summary>
    static float Overlap(Rect first, Rect other)
    {
        var common = Vector2.Max(default, Vector2.Min(first.Max, other.Max) - Vector2.Max(first.Min, other.Min));
        return AreaOf(common) / MathF.Max(1, MathF.Min(AreaOf(first.Size), AreaOf(other.Size)));

        static float AreaOf(Vector2 size) => size.X * size.Y;
    }
}

namespace Whale.Kit;

/// <summary>Notes what is seen where, and finds the place on the screen at which a card hides the least of it.</summary>
sealed class FreeSpace
{
    /// <summary>Between the card and the edge of the screen, in points.</summary>
    const float Margin = 16;

    /// <summary>Points around the card that should be empty too, because objects move.</summary>
    const float SafetyMargin = 110;

    /// <summary>Cost of an object within that margin, compared with one behind the card.</summary>
    const float MarginWeight = 0.12f;

    /// <summary>In the middle of the screen most happens: it counts as so many things.</summary>
    const float CenterWeight = 3;

    /// <summary>The places that are tried, from one edge of the screen to the other.</summary>
    const int Columns = 17, Rows = 11;

    /// <summary>Cost of hiding a text. A plain picture costs 1.</summary>
    const int Readable = 3;

    /// <summary>Cost of hiding an object that the player can touch.</summary>
    const int Touchable = 8;

    /// <summary>How wide the card may be, and how many more things a smaller one has to leave free.</summary>
    static readonly (float Width, float Loss)[] Sizes = [(440, 0), (370, 0.2f), (310, 0.4f)];

    /// <summary>What moves is there several times: it will pass there again.</summary>
    readonly HashSet<(Rect Area, int Weight)> seen = [];

    public void Clear() => seen.Clear();

    public void LookAround(World world)
    {
        foreach (var drawable in world.FindAll<Drawable>())
            if (drawable is not Backdrop) seen.Add((VisibleArea.OfUI(drawable.Node), WeightOf(drawable)));
    }

    /// <param name="size">Of the card. It is made as large as there is room for it.</param>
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

    /// <summary>What the card hides. Half of a thing is nearly as bad as all of it.</summary>
    float Hidden(Rect card) => Sum(card, MathF.Sqrt);

    float Near(Rect card) => Sum(card.Grown(SafetyMargin), static fraction => fraction) * MarginWeight;

    float Sum(Rect card, Func<float, float> loss)
    {
        var sum = 0f;
        foreach (var (area, weight) in seen)
            if (area.Overlaps(card)) sum += weight * loss(Overlap(area, card));
        return sum;
    }

    /// <summary>How much of the smaller one lies in the other, from 0 to 1.</summary>
    static float Overlap(Rect first, Rect other)
    {
        var common = Vector2.Max(default, Vector2.Min(first.Max, other.Max) - Vector2.Max(first.Min, other.Min));
        return AreaOf(common) / MathF.Max(1, MathF.Min(AreaOf(first.Size), AreaOf(other.Size)));

        static float AreaOf(Vector2 size) => size.X * size.Y;
    }
}

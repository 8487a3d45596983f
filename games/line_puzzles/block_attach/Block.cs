namespace Whale.LinePuzzles.BlockAttach;

/// <summary>The paint on a cell of the board.</summary>
/// <param name="times">Number of drops.</param>
public readonly record struct Block(BColor bColor, int times = 1)
{
    /// <summary>A cell disappears from the board when this many drops are on it.</summary>
    public const int MaxTimes = 4;

    /// <summary>Returns the cell's new paint after a drop of this colour has been added.</summary>
    public Block Mix(BColor drop)
    {
        if (drop == bColor) return this with { times = times + 1 };
        var (low, high) = drop < bColor ? (drop, bColor) : (bColor, drop);
        if (IsPure(high)) return new((BColor)((int)low + (int)high));
        if (IsPure(low) && IsPartOf(low, high)) return new(high, times + 1);
        // All other mixtures are black. Whether they keep their number of drops has no effect, because nothing can be added to black paint.
        return IsPure(low) ? new(BColor.Black, times) : new(BColor.Black);
    }

    static bool IsPure(BColor color) => color <= BColor.Teal;

    /// <summary>Returns whether a mixture contains a pure colour.</summary>
    static bool IsPartOf(BColor pureColor, BColor mixture) => mixture switch
    {
        BColor.Red => pureColor is BColor.Yellow or BColor.Cyan,
        BColor.Green => pureColor is BColor.Yellow or BColor.Teal,
        BColor.Blue => pureColor is BColor.Cyan or BColor.Teal,
        _ => false,
    };
}

namespace Whale.LinePuzzles.BlockAttach;

/// <summary>The paint on a cell of the board: its colour, and the number of drops.</summary>
public readonly record struct Block(BColor bColor, int times = 1)
{
    /// <summary>A cell disappears from the board when this many drops are on it.</summary>
    public const int MaxTimes = 4;

    /// <summary>Returns the cell's new paint after a drop of this colour has been added.</summary>
    public Block Mix(BColor drop)
    {
        if (drop == bColor) return this with { times = times + 1 };
        var (low, high) = drop < bColor ? (drop, bColor) : (bColor, drop);
        // The pure colours have the lowest values, and the values of two of them add up to that of their mixture.
        var areBothPure = high <= BColor.Teal;
        if (areBothPure) return new((BColor)((int)low + (int)high));
        var isAnyPure = low <= BColor.Teal;
        if (!isAnyPure) return new(BColor.Black);
        return IsPartOf(low, high) ? new(high, times + 1) : this with { bColor = BColor.Black };
    }

    /// <summary>Returns whether a mixture contains a pure colour.</summary>
    static bool IsPartOf(BColor pureColor, BColor mixture)
    {
        if (mixture == BColor.Black) return false;
        // Subtracting one colour of a mixture leaves the other one. Green - Cyan = Cyan, although green contains no cyan.
        var otherColor = (BColor)((int)mixture - (int)pureColor);
        return otherColor is >= BColor.Yellow and <= BColor.Teal && otherColor != pureColor;
    }
}

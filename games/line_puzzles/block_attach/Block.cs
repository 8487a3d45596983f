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
        if (high < BColor.Red || low > BColor.Teal) return new((BColor)Math.Min((int)low + (int)high, (int)BColor.Black));
        // If high is a mixture that contains low, subtracting low leaves the other colour of the mixture.
        var rest = (BColor)((int)high - (int)low);
        var isPart = high != BColor.Black && rest is >= BColor.Yellow and <= BColor.Teal && rest != low;
        return isPart ? new(high, times + 1) : this with { bColor = BColor.Black };
    }
}

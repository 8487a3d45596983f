namespace Whale.LinePuzzles.BlockAttach;

/// <summary>A cell of paint, and how many drops lie on it.</summary>
public readonly record struct Block(BColor bColor, int times = 1)
{
    /// <summary>So many drops burst, and take the ground with them.</summary>
    public const int MostTimes = 4;

    /// <summary>What becomes of it when another colour drops onto it.</summary>
    public Block Mix(BColor drop)
    {
        if (drop == bColor) return this with { times = times + 1 };
        var (low, high) = drop < bColor ? (drop, bColor) : (bColor, drop);
        if (high < BColor.Red || low > BColor.Teal) return new((BColor)Math.Min((int)low + (int)high, (int)BColor.Black));
        // A mixture takes more of what it was made of, and nothing else.
        var rest = (BColor)((int)high - (int)low);
        var isPart = high != BColor.Black && rest is >= BColor.Yellow and <= BColor.Teal && rest != low;
        return isPart ? new(high, times + 1) : this with { bColor = BColor.Black };
    }
}

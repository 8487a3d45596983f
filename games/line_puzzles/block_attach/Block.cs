namespace Whale.LinePuzzles.BlockAttach;

/// <summary>The paint on a cell of the board.</summary>
/// <param name="times">Number of drops.</param>
public readonly record struct Block(BColor bColor, int times = 1)
{
    /// <summary>A cell disappears from the board when this many drops are on it.</summary>
    public const int MaxDrops = 4;

    /// <summary>Returns the cell's new paint after a drop of this colour has been added.</summary>
    public Block Mix(BColor drop)
    {
        if (drop == bColor) return this with { times = times + 1 };
        // Pure colours have lower values than mixtures. So if the higher one is pure, both are.
        var (low, high) = drop < bColor ? (drop, bColor) : (bColor, drop);
        if (IsPure(high)) return MixPure(low, high);
        if (IsPartOf(low, high)) return new(high, times + 1);

        // All other mixtures are black. Black paint never changes again, so its number of drops has no effect.
        return IsPure(low) ? new(BColor.Black, times) : new(BColor.Black);
    }

    /// <summary>Mixes two different pure colours. The values of <see cref="BColor"/> are chosen so that the sum is the mixture.</summary>
    static Block MixPure(BColor first, BColor second) => new((BColor)((int)first + (int)second));

    static bool IsPure(BColor color) => color <= BColor.Teal;

    /// <summary>Returns whether the first colour is one of the two pure colours that make the mixture.</summary>
    static bool IsPartOf(BColor color, BColor mixture) => mixture switch
    {
        BColor.Red => color is BColor.Yellow or BColor.Cyan,
        BColor.Green => color is BColor.Yellow or BColor.Teal,
        BColor.Blue => color is BColor.Cyan or BColor.Teal,
        _ => false,
    };
}

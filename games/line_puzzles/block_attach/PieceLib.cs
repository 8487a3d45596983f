namespace Whale.LinePuzzles.BlockAttach;

/// <summary>
/// Contains the pieces of a round, and paints them in random colours. Higher levels add more shapes and colours, and cells with two drops
/// of paint.
/// </summary>
public sealed class PieceLib(Dice dice)
{
    static readonly Cell[] Single = [new(0, 0)];
    static readonly Cell[] HorizontalPair = [new(0, 0), new(1, 0)];
    static readonly Cell[] VerticalPair = [new(0, 0), new(0, 1)];
    static readonly Cell[] LeftCorner = [new(0, 0), new(0, 1), new(-1, 0)];
    static readonly Cell[] RightCorner = [new(0, 0), new(0, 1), new(1, 0)];
    static readonly Cell[] Square = [new(0, 0), new(0, 1), new(-1, 0), new(-1, 1)];

    // An entry that appears several times in one of these lists is chosen more often.
    readonly List<Piece> shapes = [new(Single), new(Single), new(Single)];
    readonly List<BColor> colors = [BColor.Cyan, BColor.Teal];

    /// <summary>Numbers of drops that a cell can have.</summary>
    readonly List<int> nums = [1, 1, 1, 1, 1];

    public IReadOnlyList<BColor> Colors => colors;

    /// <summary>Adds the shapes, colours and numbers of drops that are new in this level.</summary>
    public void AddToLevel(int level)
    {
        switch (level)
        {
            case 1: shapes.Add(new(HorizontalPair)); break;
            case 2: colors.Add(BColor.Yellow); break;
            case 3: shapes.Add(new(VerticalPair)); break;
            case 4: colors.Add(BColor.Blue); break;
            case 5:
                colors.Add(BColor.Green);
                shapes.Add(new(VerticalPair));
                break;
            case 6: shapes.Add(new(RightCorner)); break;
            case 7: colors.Add(BColor.Red); break;
            case 8 or 10 or 14: shapes.Add(new(LeftCorner)); break;
            case 9: nums.AddRange([1, 1, 2]); break;
            case 11 or 13: nums.Add(2); break;
            case 12: shapes.Add(new(Square)); break;
            case 15: colors.AddRange([BColor.Blue, BColor.Red, BColor.Green]); break;
        }
    }

    /// <summary>Returns a random piece in new colours. If the child has turned this piece before, it is still turned.</summary>
    public Piece GenNewPiece()
    {
        var piece = dice.Pick(shapes);
        foreach (var cell in piece.blocks.Keys.ToArray())
        {
            var color = dice.Pick(colors);
            var drops = dice.Pick(nums);
            piece.blocks[cell] = new(color, drops);
        }
        return piece;
    }
}

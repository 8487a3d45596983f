namespace Whale.LinePuzzles.BlockAttach;

/// <summary>
/// Creates pieces with random shapes and colours. Higher levels add more shapes and colours, and cells with two drops of paint.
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
    readonly List<Cell[]> shapes = [Single, Single, Single];
    readonly List<BColor> colors = [BColor.Cyan, BColor.Teal];

    /// <summary>Numbers of drops that a cell can have.</summary>
    readonly List<int> nums = [1, 1, 1, 1, 1];

    public IReadOnlyList<BColor> Colors => colors;

    /// <summary>Adds the shapes, colours and numbers of drops that are new in this level.</summary>
    public void AddToLevel(int level)
    {
        switch (level)
        {
            case 1: shapes.Add(HorizontalPair); break;
            case 2: colors.Add(BColor.Yellow); break;
            case 3: shapes.Add(VerticalPair); break;
            case 4: colors.Add(BColor.Blue); break;
            case 5:
                colors.Add(BColor.Green);
                shapes.Add(VerticalPair);
                break;
            case 6: shapes.Add(RightCorner); break;
            case 7: colors.Add(BColor.Red); break;
            case 8 or 10 or 14: shapes.Add(LeftCorner); break;
            case 9: nums.AddRange([1, 1, 2]); break;
            case 11 or 13: nums.Add(2); break;
            case 12: shapes.Add(Square); break;
            case 15: colors.AddRange([BColor.Blue, BColor.Red, BColor.Green]); break;
        }
    }

    public Piece GenNewPiece()
    {
        var piece = new Piece();
        var shape = dice.Pick(shapes);
        foreach (var cell in shape)
        {
            var color = dice.Pick(colors);
            var drops = dice.Pick(nums);
            piece.blocks.Add(cell, new(color, drops));
        }
        return piece;
    }
}

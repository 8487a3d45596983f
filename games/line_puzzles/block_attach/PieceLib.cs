namespace Whale.LinePuzzles.BlockAttach;

/// <summary>
/// Creates pieces with random shapes and colours. Higher levels add more shapes and colours, and cells with two drops of paint.
/// </summary>
public sealed class PieceLib(Dice dice)
{
    static readonly Cell[] Single = [default], Across = [default, new(1, 0)], Upright = [default, new(0, 1)],
        LeftFoot = [default, new(0, 1), new(-1, 0)], RightFoot = [default, new(0, 1), new(1, 0)],
        Square = [default, new(0, 1), new(-1, 0), new(-1, 1)];

    // An entry that appears several times in one of these lists is chosen more often.
    readonly List<Cell[]> shapes = [Single, Single, Single];
    readonly List<BColor> colors = [BColor.Cyan, BColor.Teal];
    readonly List<int> nums = [1, 1, 1, 1, 1];

    public IReadOnlyList<BColor> Colors => colors;

    public void AddToLevel(int level)
    {
        switch (level)
        {
            case 1: shapes.Add(Across); break;
            case 2: colors.Add(BColor.Yellow); break;
            case 3: shapes.Add(Upright); break;
            case 4: colors.Add(BColor.Blue); break;
            case 5: colors.Add(BColor.Green); shapes.Add(Upright); break;
            case 6: shapes.Add(RightFoot); break;
            case 7: colors.Add(BColor.Red); break;
            case 8 or 10 or 14: shapes.Add(LeftFoot); break;
            case 9: nums.AddRange([1, 1, 2]); break;
            case 11 or 13: nums.Add(2); break;
            case 12: shapes.Add(Square); break;
            case 15: colors.AddRange([BColor.Blue, BColor.Red, BColor.Green]); break;
        }
    }

    public Piece GenNewPiece()
    {
        var piece = new Piece();
        foreach (var cell in dice.Pick(shapes)) piece.blocks.Add(cell, new(dice.Pick(colors), dice.Pick(nums)));
        return piece;
    }
}

namespace Whale.Dichoptic.CrowdedFruit;

/// <summary>The hand taps each fruit that looks like the one on the left.</summary>
sealed class SearchDemo : Demo
{
    /// <summary>Distance between neighbouring fruits in the crate.</summary>
    const float Step = 88;

    /// <summary>The rows of the crate. Each digit is an index in <see cref="Fruit.Kinds"/>, and 0 is the wanted kind.</summary>
    static readonly string[] FruitRows = ["1302312", "3213021", "0312313"];

    /// <summary>Column and row of each wanted fruit, in the order in which the hand taps them.</summary>
    static readonly (int Column, int Row)[] TargetCells = [(2, 0), (4, 1), (0, 2)];

    /// <summary>Position of the picture that shows which fruit to look for.</summary>
    static readonly Vector2 SamplePosition = new(-345, 0);

    static readonly Vector2 CratePosition = new(105, 0);

    /// <summary>The demo doesn't interrupt a child who is searching.</summary>
    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Theme.Mist);
        painter.RoundedRect(Rect.Around(SamplePosition, new(170)), 40, Theme.White);
        painter.Draw(Fruit.Kinds[0], Rect.Around(SamplePosition, new(130)));
        var fruitArea = new Vector2(FruitRows[0].Length, FruitRows.Length) * Step;
        Crate.Draw(painter, Rect.Around(CratePosition, fruitArea + new Vector2(40)));

        // The hand taps one fruit in each repetition of the demo.
        var tapIndex = Repetition % TargetCells.Length;
        var foundCount = PressProgress < 1 ? tapIndex : tapIndex + 1;
        var foundCells = TargetCells.AsSpan(0, foundCount);
        for (var row = 0; row < FruitRows.Length; row++)
        {
            for (var column = 0; column < FruitRows[row].Length; column++)
            {
                if (foundCells.Contains((column, row))) continue;
                var kind = FruitRows[row][column] - '0';
                painter.Draw(Fruit.Kinds[kind], Rect.Around(PositionOf(column, row), new(80)));
            }
        }
        var tappedCell = TargetCells[tapIndex];
        DrawHand(painter, PositionOf(tappedCell.Column, tappedCell.Row));
    }

    static Vector2 PositionOf(int column, int row)
    {
        var middleColumn = FruitRows[0].Length / 2;
        var middleRow = FruitRows.Length / 2;
        return CratePosition + new Vector2(column - middleColumn, middleRow - row) * Step;
    }
}

namespace Whale.Dichoptic.CrowdedFruit;

/// <summary>The hand taps each fruit that looks like the one on the left.</summary>
sealed class SearchDemo : Demo
{
    const float Step = 88;

    static readonly Vector2 Target = new(-345, 0);
    static readonly Vector2 Center = new(105, 0);
    static readonly string[] Fruits = ["1302312", "3213021", "0312313"];

    /// <summary>Column and row of each wanted fruit.</summary>
    static readonly (int Column, int Row)[] Wanted = [(2, 0), (4, 1), (0, 2)];

    /// <summary>The demo doesn't interrupt a child who is searching.</summary>
    public override bool AppearsWhenIdle => false;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Theme.Mist);
        painter.RoundedRect(Rect.Around(Target, new(170)), 40, Theme.White);
        painter.Draw(Fruit.Kinds[0], Rect.Around(Target, new(130)));
        Crate.Draw(painter, Rect.Around(Center, new(Step * 7 + 40, Step * 3 + 40)));
        var found = Repetition % Wanted.Length;
        for (var row = 0; row < Fruits.Length; row++)
            for (var column = 0; column < Fruits[row].Length; column++)
                if (!IsFound(column, row)) painter.Draw(Fruit.Kinds[Fruits[row][column] - '0'], Rect.Around(PositionOf(column, row), new(80)));
        DrawHand(painter, PositionOf(Wanted[found].Column, Wanted[found].Row));

        bool IsFound(int column, int row) =>
            Array.IndexOf(Wanted, (column, row)) is >= 0 and var order && (order < found || order == found && LoopProgress > 0.55f);
    }

    static Vector2 PositionOf(int column, int row) => Center + new Vector2(column - 3, 1 - row) * Step;
}

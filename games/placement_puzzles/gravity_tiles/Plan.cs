namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>What a level is made from: always the same one, on every computer.</summary>
/// <param name="Size">Of its walls.</param>
/// <param name="CanTurn">Whether the way to the flag may need turns of the world.</param>
public sealed record Plan(int Size, int Blocks, int Spikes, int Seed, bool CanTurn = true)
{
    /// <summary>Where spikes stand on, by their quarter turns.</summary>
    static readonly Cell[] Bases = [Cell.Down, Cell.Left, Cell.Up, Cell.Right];

    /// <summary>
    /// The first is solved by walking alone, and each later one needs as many moves as the one before it, or one more. Of thousands
    /// of seeds these lead a child who tries its way soonest to the flag.
    /// </summary>
    public static readonly Plan[] All =
    [
        new(7, 3, 0, 2021, CanTurn: false), new(7, 4, 0, 9027), new(7, 4, 2, 2120), new(7, 5, 2, 162),
        new(7, 5, 2, 1647), new(7, 5, 3, 64), new(8, 7, 3, 3840), new(8, 7, 3, 16817),
        new(8, 8, 4, 106), new(8, 8, 4, 1537), new(9, 10, 4, 14568), new(9, 10, 5, 284),
        new(9, 10, 5, 4109), new(9, 12, 5, 20628), new(9, 12, 6, 8553), new(10, 14, 6, 5033),
        new(10, 14, 7, 16568), new(10, 14, 7, 8160), new(10, 16, 7, 17413), new(10, 16, 8, 8146),
        new(11, 18, 8, 12201), new(11, 18, 9, 8518), new(11, 20, 9, 12963), new(11, 20, 10, 3614),
    ];

    /// <summary>Walls with blocks between them, and the flag where the way is longest.</summary>
    public Level Make()
    {
        var (level, dice) = (new Level(), new Dice(Seed));
        var cells = (from x in Enumerable.Range(0, Size) from y in Enumerable.Range(0, Size) select new Cell(x, y)).ToList();
        foreach (var wall in cells.Where(IsWall)) level.Put(wall, TileType.Block);
        cells.RemoveAll(IsWall);
        dice.Shuffle(cells);
        foreach (var cell in cells[..Blocks]) level.Put(cell, TileType.Block);
        cells.RemoveRange(0, Blocks);
        foreach (var cell in cells.Where(cell => Turns(cell) >= 0).Take(Spikes).ToList())
        {
            level.Put(cell, TileType.Spike, Turns(cell));
            cells.Remove(cell);
        }
        level.Put(cells.Find(cell => level[cell + Cell.Down] == TileType.Block), TileType.Player);
        level.Put(level.Ways(CanTurn).MaxBy(way => way.Value.Length).Key, TileType.EndFlag);
        return level;

        bool IsWall(Cell cell) => cell.X == 0 || cell.Y == 0 || cell.X == Size - 1 || cell.Y == Size - 1;
        int Turns(Cell cell) => Array.FindIndex(Bases, side => level[cell + side] == TileType.Block);
    }
}

namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>What a level is made from: always the same one, on every computer.</summary>
/// <param name="Size">Of its walls.</param>
/// <param name="CanTurn">Whether the way to the flag may need turns of the world.</param>
public sealed record Plan(int Size, int Blocks, int Spikes, int Seed, bool CanTurn = true)
{
    /// <summary>Where spikes stand on, by their quarter turns.</summary>
    static readonly Cell[] Bases = [Cell.Down, Cell.Left, Cell.Up, Cell.Right];

    /// <summary>The first is solved by walking alone, and each later one needs as many moves as the one before it, or one more.</summary>
    public static readonly Plan[] All =
    [
        new(7, 3, 0, 20, CanTurn: false), new(7, 4, 0, 481), new(7, 4, 2, 485), new(7, 5, 2, 488),
        new(7, 5, 2, 492), new(7, 5, 3, 530), new(8, 7, 3, 535), new(8, 7, 3, 537),
        new(8, 8, 4, 544), new(8, 8, 4, 546), new(9, 10, 4, 560), new(9, 10, 5, 563),
        new(9, 10, 5, 570), new(9, 12, 5, 581), new(9, 12, 6, 591), new(10, 14, 6, 601),
        new(10, 14, 7, 606), new(10, 14, 7, 634), new(10, 16, 7, 671), new(10, 16, 8, 716),
        new(11, 18, 8, 748), new(11, 18, 9, 808), new(11, 20, 9, 864), new(11, 20, 10, 1010),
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

namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>Generates the built-in levels, which are numbered from 1. They are the same on every computer.</summary>
public static class LevelMaker
{
    /// <summary>The last level that can be won without turning the room.</summary>
    public const int LastWalked = 2;

    const int WalkedOnly = 1, WithoutSpikes = 2, LevelsOfOneSize = 5, MinRoom = 7, ShortestPath = 2;

    /// <summary>Random seeds for the levels. <c>./bench --levels GravityTiles</c> finds suitable seeds.</summary>
    public static readonly int[] Seeds =
        [457, 271, 314, 522, 250, 221, 266, 185, 56, 9, 220, 152, 143, 391, 377, 450, 40, 472, 399, 337, 73, 500, 264, 139];

    /// <summary>Direction from spikes to their block, indexed by rotation in clockwise quarter turns.</summary>
    static readonly Cell[] Bases = [Cell.Down, Cell.Left, Cell.Up, Cell.Right];

    public static Level Make(int number) => Generate(number, Seeds[number - 1]);

    /// <summary>
    /// Generates a level. The level after <see cref="LastWalked"/> is the first one where the child has to turn the room.
    /// </summary>
    public static Level Generate(int number, int seed)
    {
        var dice = new Dice(seed);
        while (true)
        {
            var level = Furnish(MinRoom + (number - 1) / LevelsOfOneSize, number <= WithoutSpikes ? 0 : 1 + number * 2 / 5, dice);
            var (flag, path) = level.PathsFrom(level.Start!.Value, Cell.Down, canTurn: number > WalkedOnly)
                .Where(entry => IsCorner(level, entry.Key)).DefaultIfEmpty().MaxBy(entry => entry.Value?.Length);
            if (path == null || path.Length < ShortestPath) continue;
            level.Put(flag, TileType.EndFlag);
            if (number != LastWalked + 1 || level.Walk(level.Start!.Value, Cell.Down) == null) return level;
        }
    }

    /// <summary>
    /// Returns whether a cell lies in a corner between blocks. Flags stand only in corners, so that the character can't fall past them.
    /// </summary>
    static bool IsCorner(Level level, Cell cell) =>
        (level[cell + Cell.Left] == TileType.Block || level[cell + Cell.Right] == TileType.Block)
        && (level[cell + Cell.Up] == TileType.Block || level[cell + Cell.Down] == TileType.Block);

    /// <summary>Creates a room with walls, blocks and spikes, and puts the character onto a block.</summary>
    static Level Furnish(int size, int spikes, Dice dice)
    {
        var level = new Level();
        var cells = (from x in Enumerable.Range(0, size) from y in Enumerable.Range(0, size) select new Cell(x, y)).ToList();
        foreach (var wall in cells.Where(IsWall)) level.Put(wall, TileType.Block);
        cells.RemoveAll(IsWall);
        dice.Shuffle(cells);
        var blocks = cells.Count / 4 - 2;
        foreach (var cell in cells[..blocks]) level.Put(cell, TileType.Block);
        cells.RemoveRange(0, blocks);
        foreach (var cell in cells.Where(cell => Turns(cell) >= 0).Take(spikes).ToList())
        {
            level.Put(cell, TileType.Spike, Turns(cell));
            cells.Remove(cell);
        }
        level.Put(cells.Find(cell => level[cell + Cell.Down] == TileType.Block), TileType.Player);
        return level;

        bool IsWall(Cell cell) => cell.X == 0 || cell.Y == 0 || cell.X == size - 1 || cell.Y == size - 1;
        int Turns(Cell cell) => Array.FindIndex(Bases, side => level[cell + side] == TileType.Block);
    }
}

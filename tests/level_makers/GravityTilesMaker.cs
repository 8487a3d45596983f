using Whale.PlacementPuzzles.GravityTiles;

namespace Whale.Tests.LevelMakers;

static class GravityTilesMaker
{
    const int LastLevelWithoutSpikes = 2;

    /// <summary>The room grows by one cell after this many levels.</summary>
    const int LevelsPerRoomSize = 5;

    /// <summary>Width and height of the first room in cells, including its walls.</summary>
    const int MinRoomSize = 7;

    /// <summary>Minimum number of moves to the flag.</summary>
    const int MinMoves = 2;

    /// <summary>Direction from spikes to the block on which they stand, indexed by their rotation in clockwise quarter turns.</summary>
    static readonly Cell[] SpikeBases = [Cell.Down, Cell.Left, Cell.Up, Cell.Right];

    public static Level Make(int number, int seed)
    {
        var roomSize = MinRoomSize + (number - 1) / LevelsPerRoomSize;
        var spikeCount = number <= LastLevelWithoutSpikes ? 0 : 1 + number * 2 / 5;
        var isFirstTurningLevel = number == zltxGameManager.LastWalkingLevel + 1;
        var dice = new Dice(seed);
        while (true)
        {
            var level = MakeRoom(roomSize, spikeCount, dice);
            var start = level.Start!.Value;
            var paths = level.PathsFrom(start, gravity: Cell.Down, canTurn: number > zltxGameManager.LastWalkingLevel);
            var reachableCorners = paths.Keys.Where(cell => IsCorner(level, cell)).ToList();
            if (reachableCorners.Count == 0) continue;
            var farthestCorner = reachableCorners.MaxBy(cell => paths[cell].Length);
            if (paths[farthestCorner].Length < MinMoves) continue;

            level.Put(farthestCorner, TileType.EndFlag);
            // Some of the later levels can be won by walking too, but not this one.
            if (isFirstTurningLevel && level.SolveByWalking(start, gravity: Cell.Down) != null) continue;
            return level;
        }
    }

    /// <summary>
    /// Returns whether a cell lies in a corner between blocks. Flags stand only in corners, so that the character can't fall past them.
    /// </summary>
    static bool IsCorner(Level level, Cell cell)
    {
        var hasBlockBeside = IsBlock(Cell.Left) || IsBlock(Cell.Right);
        var hasBlockAboveOrBelow = IsBlock(Cell.Up) || IsBlock(Cell.Down);
        return hasBlockBeside && hasBlockAboveOrBelow;

        bool IsBlock(Cell side) => level[cell + side] == TileType.Block;
    }

    /// <summary>Creates a room with walls, blocks and spikes, and puts the character onto a block.</summary>
    static Level MakeRoom(int size, int spikeCount, Dice dice)
    {
        var level = new Level();
        var allCells = from x in Enumerable.Range(0, size)
                       from y in Enumerable.Range(0, size)
                       select new Cell(x, y);
        var freeCells = allCells.ToList();
        foreach (var wall in freeCells.Where(IsWall)) level.Put(wall, TileType.Block);
        freeCells.RemoveAll(IsWall);
        dice.Shuffle(freeCells);

        // Blocks fill almost a quarter of a large room, and less of a small one.
        var blockCount = freeCells.Count / 4 - 2;
        foreach (var cell in freeCells[..blockCount]) level.Put(cell, TileType.Block);
        freeCells.RemoveRange(0, blockCount);

        var spikeCells = freeCells.Where(cell => SpikeTurns(cell) >= 0).Take(spikeCount).ToList();
        foreach (var cell in spikeCells)
        {
            level.Put(cell, TileType.Spike, SpikeTurns(cell));
            freeCells.Remove(cell);
        }

        var start = freeCells.Find(cell => level[cell + Cell.Down] == TileType.Block);
        level.Put(start, TileType.Player);
        return level;

        bool IsWall(Cell cell) => cell.X == 0 || cell.Y == 0 || cell.X == size - 1 || cell.Y == size - 1;

        // Returns the rotation with which spikes stand on a neighbouring block, or -1 if there is no such block.
        int SpikeTurns(Cell cell) => Array.FindIndex(SpikeBases, side => level[cell + side] == TileType.Block);
    }
}

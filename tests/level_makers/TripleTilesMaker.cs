using Whale.MatchPuzzles.TripleTiles;

namespace Whale.Tests.LevelMakers;

/// <summary>Makes levels that can be won. In the names, a block is a tile, and a floor is a layer of tiles.</summary>
static class TripleTilesMaker
{
    /// <summary>Number of different pictures in a level. The selection changes from level to level.</summary>
    const int TypesPerLevel = 7;

    /// <summary>Number of identical tiles that vanish together.</summary>
    const int TilesPerSet = 3;

    /// <summary>Number of pictures in the game.</summary>
    const int TypeCount = 9;

    /// <summary>For each layer, the fraction of all tiles that lie on it, and its number of rows.</summary>
    static readonly (float Fraction, int Rows)[] Floors = [(0.5f, 4), (0.35f, 3), (0.15f, 2)];

    public static IReadOnlyList<FaBlockData> Make(int level, int seed)
    {
        var dice = new Dice(seed);
        // Each level needs one tile more than the previous one. The number is rounded up to whole sets.
        var minTileCount = level + 18;
        var setCount = (minTileCount + TilesPerSet - 1) / TilesPerSet;
        var blocks = LayOut(setCount * TilesPerSet, dice);
        return AssignTypes(blocks, level, dice);
    }

    /// <summary>
    /// Returns all tiles of a level, without their pictures. Each layer is round and symmetrical, and centred on the layer below.
    /// </summary>
    static List<FaBlockData> LayOut(int totalCount, Dice dice)
    {
        var blocks = new List<FaBlockData>();
        for (var floor = 0; floor < Floors.Length; floor++)
        {
            var (fraction, rows) = Floors[floor];
            var isTop = floor == Floors.Length - 1;
            // The top layer gets the remaining tiles.
            var count = isTop ? totalCount - blocks.Count : (int)MathF.Round(totalCount * fraction);
            var neededColumns = (count + rows - 1) / rows; // rounded up
            var columns = neededColumns + 1; // so that some cells remain free
            foreach (var (column, row) in CellsFromTheMiddle(columns, rows, dice).Take(count))
            {
                // On the screen, each layer is shifted by 0.8 cells to the right and up: see FaLevelController.PositionOf.
                // One cell for each layer is the whole number that compensates best for this.
                var compensation = floor;
                var x = column - columns / 2 - compensation;
                var y = row - rows / 2 - compensation;
                blocks.Add(new FaBlockData(type: 0, x, y, floor));
            }
        }
        return blocks;
    }

    /// <summary>
    /// Returns the cells of a layer in a random and symmetrical order, in which those near the middle column tend to come first.
    /// </summary>
    static IEnumerable<(int Column, int Row)> CellsFromTheMiddle(int columns, int rows, Dice dice)
    {
        var order = new float[columns, rows];
        // The right half mirrors the left one, which includes the middle column if there is one.
        var leftColumns = (columns + 1) / 2;
        for (var column = 0; column < leftColumns; column++)
        {
            for (var row = 0; row < rows; row++)
            {
                var distanceFromMiddle = columns / 2f - column;
                var cellOrder = distanceFromMiddle + dice.Range(0f, 2f);
                var mirroredColumn = columns - 1 - column;
                order[column, row] = cellOrder;
                order[mirroredColumn, row] = cellOrder;
            }
        }
        return
            from column in Enumerable.Range(0, columns)
            from row in Enumerable.Range(0, rows)
            orderby order[column, row]
            select (column, row);
    }

    /// <summary>
    /// Assigns pictures to the tiles so that the level can be solved: takes one set after the other from the pile, as the child could do,
    /// and gives the tiles of each set the same picture.
    /// </summary>
    static List<FaBlockData> AssignTypes(List<FaBlockData> blocks, int level, Dice dice)
    {
        var remainingBlocks = new List<FaBlockData>(blocks);
        var assignedBlocks = new List<FaBlockData>();
        while (remainingBlocks.Count > 0)
        {
            // The sets get the level's pictures in turn. The level's number determines with which picture they begin.
            var setIndex = assignedBlocks.Count / TilesPerSet;
            var typeIndex = (setIndex % TypesPerLevel + level) % TypeCount;
            var type = typeIndex + 1; // 0 stands for a tile without a picture.
            for (var i = 0; i < TilesPerSet; i++)
            {
                var freeBlocks = remainingBlocks.FindAll(block => !remainingBlocks.Exists(other => FaLevelController.Covers(other, block)));
                var block = dice.Pick(freeBlocks);
                remainingBlocks.Remove(block);
                assignedBlocks.Add(block with { type = type });
            }
        }
        // The tiles appear one after the other in this order, from the bottom up.
        return [.. assignedBlocks.OrderBy(block => block.floor)];
    }
}

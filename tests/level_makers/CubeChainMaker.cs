using Whale.PlacementPuzzles.CubeChain;

namespace Whale.Tests.LevelMakers;

/// <summary>Makes levels with short walls and single thorns. The letters are those of a <see cref="CubeMap"/>.</summary>
static class CubeChainMaker
{
    const char Free = '.';

    /// <summary>Number of columns in the first level.</summary>
    const int MinWidth = 7;

    /// <summary>Number of rows in the first level.</summary>
    const int MinHeight = 3;

    const int FirstLevelWithWalls = 3;
    const int FirstLevelWithThorns = 3;

    static readonly Cell[] Sides = [Cell.Right, Cell.Up, Cell.Down, Cell.Left];

    /// <summary>Makes a level. The star is in the reachable cell that is farthest from the caterpillar.</summary>
    public static CubeMap Make(int level, int seed)
    {
        var wallCount = level < FirstLevelWithWalls ? 0 : 1 + level / 4;
        var thornCount = level < FirstLevelWithThorns ? 0 : 3 + level / 4;
        // The map gets another column every 5 levels, and another row every 8 levels.
        var width = MinWidth + level / 5;
        var height = MinHeight + (level + 5) / 8;
        var cells = (from y in Enumerable.Range(0, height)
                     from x in Enumerable.Range(0, width)
                     select new Cell(x, y)).ToArray();
        var dice = new Dice(seed);
        while (true)
        {
            var letters = cells.ToDictionary(cell => cell, _ => Free);
            AddCaterpillar(letters, row: dice.Range(0, height));
            for (var i = 0; i < wallCount; i++) AddWall(letters, start: dice.Pick(cells), dice);
            for (var i = 0; i < thornCount; i++) SetIfFree(letters, dice.Pick(cells), 'x');

            var map = MapOf(letters);
            var distances = map.DistancesFrom(map.Chain.Last(), addedCubes: []);
            var (farthestCell, stepsToFarthestCell) = distances.MaxBy(distance => distance.Value);
            // The caterpillar begins at the left edge.
            var stepsToRightEdge = width - CubeMap.ChainLength;
            var isTooEasy = stepsToFarthestCell < stepsToRightEdge;
            if (isTooEasy) continue;
            letters[farthestCell] = 'o';
            return MapOf(letters);
        }
    }

    static CubeMap MapOf(Dictionary<Cell, char> letters)
    {
        var rows =
            from letter in letters
            orderby letter.Key.X
            group letter.Value by letter.Key.Y into row
            orderby row.Key descending // The text begins with the top row.
            select string.Concat(row);
        return new(string.Join('\n', rows));
    }

    static void AddCaterpillar(Dictionary<Cell, char> letters, int row)
    {
        for (var x = 0; x < CubeMap.ChainLength; x++) letters[new(x, row)] = (char)('1' + x);
    }

    /// <summary>Adds a wall of two or three cells in a line.</summary>
    static void AddWall(Dictionary<Cell, char> letters, Cell start, Dice dice)
    {
        var cell = start;
        var direction = dice.Pick(Sides);
        var length = dice.Range(2, 4);
        for (var i = 0; i < length; i++)
        {
            SetIfFree(letters, cell, '#');
            cell += direction;
        }
    }

    /// <summary>Sets the letter of a cell. Does nothing if the cell isn't free or lies outside the map.</summary>
    static void SetIfFree(Dictionary<Cell, char> letters, Cell cell, char letter)
    {
        if (letters.GetValueOrDefault(cell) == Free) letters[cell] = letter;
    }
}

using Whale.PlacementPuzzles.CubeChain;
using Whale.Tests.LevelMakers;

namespace Whale.Tests.Puzzles;

/// <summary>
/// The levels of CubeChain, in which the child adds cubes to a chain until it reaches a star. Measures how hard they are.
/// </summary>
static class CubeChainLevels
{
    /// <summary>A simulated child gives up after placing this many cubes.</summary>
    const int MaxCubes = 1000;

    /// <summary>Number of placed cubes that count as one try. The number of tries measures how hard a level is.</summary>
    const float CubesInTry = 8;

    /// <summary>Probability that the child taps too late and adds the cube on the wrong side.</summary>
    const float SlipProbability = 0.04f;

    /// <summary>After getting stuck, the child avoids this many cells at the end of the chain.</summary>
    const int CellsToAvoid = 3;

    static readonly Cell[] Sides = [Cell.Right, Cell.Up, Cell.Down, Cell.Left];

    public static LevelList[] Lists { get; } =
    [
        new(
            "CubeChain",
            CubeMap.Count,
            CubeMap.PathOf,
            Load: number => Describe(CubeMap.Load(number)),
            Make: (number, seed) => Describe(CubeChainMaker.Make(number, seed)),
            TargetTries: (InFirstLevel: 1, InLastLevel: 7)),
    ];

    static PuzzleLevel Describe(CubeMap map) => new($"{map}\n", Fingerprint: $"{map}", MeasureTries: () => TriesOf(map));

    /// <summary>Returns the average number of tries to win the level, for each <see cref="PlayStyle"/>.</summary>
    static double[] TriesOf(CubeMap map) => TrialAndErrorPlayer.Tries((style, dice) => CountCubes(map, style, dice) / CubesInTry);

    /// <summary>Simulates a child who builds towards the star by trial and error. Returns the number of placed cubes.</summary>
    static int CountCubes(CubeMap map, PlayStyle style, Dice dice)
    {
        // The higher the number of a cell, the more the child avoids the cell. This grows each time that the child gets stuck there.
        var aversions = new Dictionary<Cell, int>();
        var chain = map.Chain.ToList();
        var cubeCount = 0;
        while (cubeCount < MaxCubes)
        {
            var neighbours = Sides.Select(side => chain[^1] + side);
            var freeCells = neighbours.Where(cell => !map.IsWall(cell) && !chain.Contains(cell)).ToList();
            var safeCells = freeCells.FindAll(cell => !map.IsThorn(cell));
            var isStuck = safeCells.Count == 0;
            if (isStuck)
            {
                foreach (var cell in chain.TakeLast(CellsToAvoid)) aversions[cell] = aversions.GetValueOrDefault(cell) + 2;
                chain = [.. map.Chain];
                continue;
            }

            var slips = dice.Chance(SlipProbability);
            var nextCell = slips ? dice.Pick(freeCells) : safeCells.MinBy(Reluctance);
            cubeCount++;
            if (nextCell == map.Star) return cubeCount;
            if (map.IsThorn(nextCell)) chain = [.. map.Chain]; // The level begins again.
            else chain.Add(nextCell);
        }
        return MaxCubes;

        // Returns a number that is lower for cells near the star. A hasty child goes straighter towards the star.
        float Reluctance(Cell cell)
        {
            var distanceToStar = Math.Abs(cell.X - map.Star.X) + Math.Abs(cell.Y - map.Star.Y);
            var whim = dice.Range(0f, style == PlayStyle.Hasty ? 0.9f : 3);
            return distanceToStar + aversions.GetValueOrDefault(cell) + whim;
        }
    }
}

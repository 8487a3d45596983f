using Whale.PlacementPuzzles.CubeChain;

namespace Whale.Tests.Puzzles;

static class CubeChainLevels
{
    const int MaxCubes = 1000;

    /// <summary>Number of placed cubes that count as one try. The number of tries measures how hard a level is.</summary>
    const float CubesInTry = 8;

    /// <summary>Probability that the child taps too late and adds the cube on the wrong side.</summary>
    const float Slip = 0.04f;

    static readonly Cell[] Sides = [Cell.Right, Cell.Up, Cell.Down, Cell.Left];

    public static LevelList[] Lists { get; } =
    [
        new("CubeChain", "", CubeMap.Seeds, 1, 7, (level, seed) =>
        {
            var map = CubeMap.Generate(level, seed);
            return (map.ToString(), () => TrialAndErrorPlayer.Tries((style, dice) => CubesOf(map, style, dice) / CubesInTry));
        }),
    ];

    /// <summary>Simulates a child who builds towards the star by trial and error. Returns the number of placed cubes.</summary>
    static int CubesOf(CubeMap map, PlayStyle style, Dice dice)
    {
        var shunned = new Dictionary<Cell, int>();
        var (chain, cubes) = (map.Chain.ToList(), 0);
        while (cubes < MaxCubes)
        {
            var free = Sides.Select(side => chain[^1] + side).Where(cell => !map.IsWall(cell) && !chain.Contains(cell)).ToList();
            if (free.TrueForAll(map.IsThorn))
            {
                foreach (var cell in chain.TakeLast(3)) shunned[cell] = shunned.GetValueOrDefault(cell) + 2;
                chain = [.. map.Chain];
                continue;
            }
            var next = dice.Chance(Slip) ? dice.Pick(free) : free.Where(cell => !map.IsThorn(cell))
                .MinBy(cell => Math.Abs(cell.X - map.Star.X) + Math.Abs(cell.Y - map.Star.Y) + shunned.GetValueOrDefault(cell) + dice.Range(0f, style == PlayStyle.Hasty ? 0.9f : 3));
            cubes++;
            if (next == map.Star) return cubes;
            if (map.IsThorn(next)) chain = [.. map.Chain];
            else chain.Add(next);
        }
        return MaxCubes;
    }
}

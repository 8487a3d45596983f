namespace Whale.Jumps.WaveHopper;

/// <summary>A row of cubes. Some cubes carry a cactus, a spring or a star. Most rows have one or two holes.</summary>
public sealed class CubeWave : Component
{
    /// <summary>Number of cubes in a full row. In all other rows the first and the last cube are missing.</summary>
    const int Length = 10;

    /// <summary>Chance that a cube is replaced by a hole.</summary>
    const float FirstHoleChance = 0.45f;

    /// <summary>Each hole lowers the chance of further holes in the same row by this much.</summary>
    const float HoleChanceDecrease = 0.35f;

    /// <summary>Number of the first row that may have holes.</summary>
    const int FirstRowWithHoles = 8;

    /// <summary>Number of one more row without holes. It makes the start easier, because it comes soon after the first holes.</summary>
    const int LateFullRow = 11;

    readonly List<TheTerrian> myCubes = [];

    public SpawnCubes spawner;

    /// <summary>Number of the row, counted from the top.</summary>
    public required int Number { get; init; }

    /// <summary>Whether the row has all its cubes, and no holes.</summary>
    bool IsFull => Number < FirstRowWithHoles || Number == LateFullRow;

    /// <summary>Whether this is one of the first rows, which have no cactuses.</summary>
    bool IsStarting => Number < 3;

    /// <summary>Every second row is shifted to the left by half a cube, which is one step of <c>Cell.X</c>.</summary>
    int Shift => Number % 2;

    public TheTerrian? CubeAt(int x) => myCubes.Find(cube => cube.Cell.X == x);

    protected override void OnCreate()
    {
        var firstIndex = IsFull ? 0 : 1;
        var endIndex = IsFull ? Length : Length - 1;
        // Neighbouring cubes are two steps of Cell.X apart. Without a shift, the ten cubes of a full row are at -9, -7 and so on up to 9.
        var leftmostX = 1 - Length - Shift;
        for (var i = firstIndex; i < endIndex; i++)
        {
            var x = leftmostX + 2 * i;
            var cell = new Cell(x, -Number);
            var cube = Node.AddChild("Cube");
            cube.LocalPosition2D = SpawnCubes.PositionOf(cell);
            myCubes.Add(cube.Add(new TheTerrian { Cell = cell }));
        }
    }

    /// <summary>Adds holes, cactuses, springs and stars to this row. There is always a safe cube that the animal can reach.</summary>
    public void PunchHolesOnANewWave()
    {
        var holeChance = IsFull ? 0 : FirstHoleChance;
        var cubes = myCubes.ToArray();
        Random.Shuffle(cubes);
        foreach (var cube in cubes)
        {
            var isNeeded = spawner.MustStaySafe(cube.Cell);
            var isHole = !isNeeded && Random.Chance(holeChance);
            if (isHole)
            {
                cube.DeleteCube();
                holeChance = spawner.game.isBeingReduced ? 0 : holeChance - HoleChanceDecrease;
                continue;
            }
            var item = RandomItem(cube.Cell, isNeeded);
            if (item != CubeItem.None) cube.Put(item);
        }
    }

    CubeItem RandomItem(Cell cell, bool isNeeded)
    {
        var game = spawner.game;
        var mayBeDeadly = !isNeeded && !IsStarting;
        if (mayBeDeadly && Random.Chance(game.treeFrequency)) return CubeItem.Cactus;
        if (Random.Chance(game.refillCubeFrequency)) return CubeItem.Star;

        // A spring too close to the edge would let the animal leap off the side of the staircase. All these distances are steps of Cell.X,
        // which are half a cube wide. A row that isn't full reaches from -7 to 7.
        const int middleToOutermostCube = Length - 3;
        const int leapWidth = 2;
        var middleToCube = Math.Abs(cell.X + Shift);
        var isFarFromEdge = middleToCube + leapWidth <= middleToOutermostCube;
        return Random.Chance(game.springFrequency) && isFarFromEdge ? CubeItem.Spring : CubeItem.None;
    }

    /// <summary>Fills all holes of this row.</summary>
    public void Refill()
    {
        foreach (var cube in myCubes) cube.Refill();
    }
}

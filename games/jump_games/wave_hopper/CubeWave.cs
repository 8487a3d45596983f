namespace Whale.Jumps.WaveHopper;

/// <summary>A row of cubes. Some cubes carry a cactus, a spring or a star. Most rows have one or two holes.</summary>
public sealed class CubeWave : Component
{
    /// <summary>Number of cubes in a full row. In all other rows the first and the last cube are missing.</summary>
    const int Length = 10;

    const float treeFrequency = 0.1f, springFrequency = 0.1f, refillCubeFrequency = 0.02f;

    /// <summary>Chance that a cube is replaced by a hole.</summary>
    const float HoleFrequency = 0.45f;

    /// <summary>Each hole lowers the chance of further holes in the same row by this much.</summary>
    const float LessByHole = 0.35f;

    readonly List<TheTerrian> myCubes = [];

    public SpawnCubes spawner;

    /// <summary>Number of the row, counted from the top.</summary>
    public required int Number { get; init; }

    bool IsFull => Number is < 8 or 11;
    bool IsStarting => Number < 3;

    public TheTerrian? CubeAt(int x) => myCubes.Find(cube => cube.Cell.X == x);

    protected override void OnCreate()
    {
        var left = 1 - Length - Number % 2;
        for (var i = IsFull ? 0 : 1; i < (IsFull ? Length : Length - 1); i++)
        {
            var cell = new Cell(left + 2 * i, -Number);
            var cube = Node.AddChild("Cube");
            cube.LocalPosition2D = SpawnCubes.PositionOf(cell);
            myCubes.Add(cube.Add(new TheTerrian { Cell = cell }));
        }
    }

    /// <summary>Adds holes, cactuses, springs and stars to this row. There is always a safe cube that the animal can reach.</summary>
    public void PunchHolesOnANewWave()
    {
        var value = IsFull ? 0 : HoleFrequency;
        var cubes = myCubes.ToArray();
        Random.Shuffle(cubes);
        foreach (var cube in cubes)
        {
            var isNeeded = spawner.IsOnlyExit(cube.Cell);
            if (!isNeeded && Random.Chance(value))
            {
                cube.DeleteCube();
                value -= LessByHole;
            }
            else if (!isNeeded && !IsStarting && Random.Chance(treeFrequency)) cube.Put(CubeItem.Tree);
            else if (Random.Chance(refillCubeFrequency)) cube.Put(CubeItem.Refill);
            else if (Random.Chance(springFrequency) && MathF.Abs(cube.Cell.X + Number % 2) < Length - 4) cube.Put(CubeItem.Spring);
        }
    }

    public void Refill()
    {
        foreach (var cube in myCubes) cube.Refill();
    }
}

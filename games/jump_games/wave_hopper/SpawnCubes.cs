namespace Whale.Jumps.WaveHopper;

/// <summary>The staircase. Each row is shifted by half a cube. Rows are removed at the top and added at the bottom.</summary>
public sealed class SpawnCubes : Component
{
    /// <summary>Vertical distance between two rows, which is three quarters of a cube's height.</summary>
    const float thethreeFourthLengthOfTheSprite = 0.715f;

    /// <summary>Half the width of a cube. Each row is shifted by this distance.</summary>
    const float startPositionForTheNextWave = 0.425f;

    /// <summary>Number of rows that are kept above the animal. It is more than a window ever shows.</summary>
    const int RowsAbove = 6;

    /// <summary>Number of rows. With less than 16, the child may see how rows appear at the bottom.</summary>
    public int length = 20;

    public GameManager game;

    /// <summary>The rows from top to bottom.</summary>
    readonly List<CubeWave> myWaves = [];

    /// <summary>Returns the centre of a cell. One step of <c>cell.X</c> is half the width of a cube.</summary>
    public static Vector2 PositionOf(Cell cell) => new(cell.X * startPositionForTheNextWave, cell.Y * thethreeFourthLengthOfTheSprite);

    /// <summary>Returns the number of a cell's row. Rows are counted downwards, while <c>cell.Y</c> rises upwards.</summary>
    public static int RowOf(Cell cell) => -cell.Y;

    /// <summary>Returns the drawing order of a cube. It is even, so that the animal can be drawn between two rows.</summary>
    public static int OrderOf(Cell cell) => -2 * cell.Y;

    public void ResetWaves()
    {
        foreach (var wave in myWaves) wave.Node.Destroy();
        myWaves.Clear();
        for (var number = 0; number < length; number++) InstantiateNewWave(number);
    }

    /// <summary>Removes rows far above the animal's row, and adds the same number at the bottom.</summary>
    public void ExtendBelow(int animalRow)
    {
        while (animalRow - myWaves[0].Number > RowsAbove)
        {
            myWaves[0].Node.Destroy();
            myWaves.RemoveAt(0);
            InstantiateNewWave(myWaves[^1].Number + 1);
        }
    }

    void InstantiateNewWave(int number)
    {
        var wave = Node.AddChild("Wave").Add(new CubeWave { spawner = this, Number = number });
        myWaves.Add(wave);
        wave.PunchHolesOnANewWave();
    }

    /// <summary>Returns the cube or the hole in a cell, or null outside of the staircase.</summary>
    public TheTerrian? CubeAt(Cell cell) => myWaves.Find(wave => wave.Number == RowOf(cell))?.CubeAt(cell.X);

    /// <summary>Returns whether this cell must have neither a hole nor a cactus, because the animal might need it.</summary>
    public bool MustStaySafe(Cell cell)
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The animal may leap here from a spring two rows above. Both cubes to which it can leap from there stay safe.
            var possibleSpring = cell + new Cell(2 * side, 2);
            if (CanHopFrom(possibleSpring, leap: 2)) return true;

            // From a cube in the row above, the animal can hop either here or to the neighbouring cell. If it dies there, it is safe here.
            var cubeAbove = cell + new Cell(side, 1);
            var otherExit = cell + new Cell(2 * side, 0);
            var isOtherExitSafe = CubeAt(otherExit) is { IsDeadly: false };
            if (CanHopFrom(cubeAbove, leap: 1) && !isOtherExitSafe) return true;
        }
        return false;
    }

    /// <summary>Whether the animal can be on this cell, and hops down by this many rows from there.</summary>
    bool CanHopFrom(Cell cell, int leap)
    {
        // CubeAt also returns holes. They count as well, because a star may fill them.
        return CubeAt(cell) is { } cube && cube.Item != CubeItem.Cactus && cube.Leap == leap;
    }

    /// <summary>Fills all holes of the staircase.</summary>
    public void Refill()
    {
        foreach (var wave in myWaves) wave.Refill();
    }
}

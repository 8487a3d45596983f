namespace Whale.Jumps.WaveHopper;

/// <summary>The staircase. Each row is shifted by half a cube. Rows are removed at the top and added at the bottom.</summary>
public sealed class SpawnCubes : Component
{
    const float thethreeFourthLengthOfTheSprite = 0.715f, startPositionForTheNextWave = 0.425f;

    const int length = 20;

    /// <summary>Number of rows that are kept above the animal. It is more than a window ever shows.</summary>
    const int RowsAbove = 6;

    readonly List<CubeWave> myWaves = [];

    /// <summary>Returns the centre of a cell. One step of <c>cell.X</c> is half the width of a cube.</summary>
    public static Vector2 PositionOf(Cell cell) => new(cell.X * startPositionForTheNextWave, cell.Y * thethreeFourthLengthOfTheSprite);

    public void ResetWaves()
    {
        foreach (var wave in myWaves) wave.Node.Destroy();
        myWaves.Clear();
        for (var number = 0; number < length; number++) InstantiateNewWave(number);
    }

    /// <summary>Removes rows far above the animal's row, and adds the same number at the bottom.</summary>
    public void Continue(int row)
    {
        while (row - myWaves[0].Number > RowsAbove)
        {
            myWaves[0].Node.Destroy();
            myWaves.RemoveAt(0);
            InstantiateNewWave(myWaves[^1].Number + 1);
        }
    }

    public TheTerrian? CubeAt(Cell cell) => myWaves.Find(wave => wave.Number == -cell.Y)?.CubeAt(cell.X);

    /// <summary>Returns whether this cell must stay safe, because the animal might have no other cube to hop to.</summary>
    public bool IsOnlyExit(Cell cell)
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            for (var leap = 1; leap <= 2; leap++)
                if (CubeAt(cell + new Cell(side * leap, leap)) is { } above && above.Item != CubeItem.Tree && above.Leap == leap
                    && (leap == 2 || CubeAt(cell + new Cell(2 * side, 0)) is not { IsDeadly: false })) return true;
        return false;
    }

    public void Refill()
    {
        foreach (var wave in myWaves) wave.Refill();
    }

    void InstantiateNewWave(int number)
    {
        var wave = Node.AddChild("Wave").Add(new CubeWave { spawner = this, Number = number });
        myWaves.Add(wave);
        wave.PunchHolesOnANewWave();
    }
}

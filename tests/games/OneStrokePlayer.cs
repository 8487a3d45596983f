using Whale.LinePuzzles.OneStroke;

namespace Whale.Tests.Games;

/// <summary>Lets a <see cref="SimulatedChild"/> lead the animal over all cells, and start again after a mistake.</summary>
sealed class OneStrokePlayer(Play play)
{
    // The child acts ten times per second.
    const int ActsPerCell = 3;
    const int ActsBeforeRestart = 20;

    /// <summary>Number of the level that the child is solving.</summary>
    int currentLevel;

    /// <summary>Number of times that the child has acted since the beginning of the path.</summary>
    int actCount;

    ybhcGameManager Game => play.Get<ybhcGameManager>();

    /// <summary>Number of cells that the animal has visited. It stands on the first one.</summary>
    public int FilledCells => play.World.FindAll<ybhcOneLineBlock>().Count(block => block.isFilled);

    /// <summary>Moves the finger to the next cell every 0.3 s. Starts the level again if a cell was missed.</summary>
    public void LeadAnimal(SimulatedChild child)
    {
        var level = Game.packs.Levels.Current;
        if (level != currentLevel)
        {
            currentLevel = level;
            actCount = 0;
        }
        if (!Game.IsPlaying) return;

        var path = ybhcGameManager.LoadLevel(Game.packs.PackIndex, level).Path;
        var actsForPath = path.Count * ActsPerCell;
        if (actCount < actsForPath) HoldNearMiddle(path[actCount / ActsPerCell], child);
        else if (actCount > actsForPath + ActsBeforeRestart) StartAgain(child);
        actCount++;
    }

    void HoldNearMiddle(Cell cell, SimulatedChild child)
    {
        var slip = new Vector2(20, -25);
        child.Hold(ScreenPositionOf(cell) + slip);
    }

    /// <summary>
    /// The finger is at the end of the path, but has missed a cell. So the child taps the restart button, and begins the path again when
    /// the animal is back on the first cell.
    /// </summary>
    void StartAgain(SimulatedChild child)
    {
        var isAnimalBack = FilledCells == 1;
        if (isAnimalBack) actCount = 0;
        else child.Tap(Game.gameplay.restartButton);
    }

    public Vector2 ScreenPositionOf(Cell cell)
    {
        var block = play.Get<Board<ybhcOneLineBlock>>().PieceAt(cell)!;
        return play.World.Viewport.ScreenPositionOf(block.Node);
    }
}

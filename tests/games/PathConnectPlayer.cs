using Whale.LinePuzzles.PathConnect;

namespace Whale.Tests.Games;

/// <summary>Lets a <see cref="SimulatedChild"/> draw the cables of a level, one after another.</summary>
sealed class PathConnectPlayer(Play play)
{
    // The child acts ten times per second.
    const int ActsPerCell = 2;
    const int ActsPerPause = 3;

    /// <summary>
    /// Cells on which the child still has to hold the finger, one for each call of <see cref="ConnectLamps"/>. Null lifts the finger.
    /// </summary>
    readonly Queue<Cell?> plannedCells = [];

    jgdLevelManager Game => play.Get<jgdLevelManager>();

    /// <summary>Draws one cable after another, with a pause between them.</summary>
    public void ConnectLamps(SimulatedChild child)
    {
        if (!Game.IsPlaying) plannedCells.Clear();
        else if (plannedCells.Count == 0) PlanCables();

        // A child who doesn't call Hold lifts the finger.
        if (!plannedCells.TryDequeue(out var cell) || cell == null) return;
        child.Hold(ScreenPositionOf(cell.Value, play.Get<jgdGameBoard>()));
    }

    void PlanCables()
    {
        var group = LevelGroup.All[Game.groups.PackIndex];
        var level = group.Level(Game.groups.Levels.Current);
        foreach (var path in level.paths)
        {
            foreach (var cell in path.points) Plan(cell, ActsPerCell);
            Plan(null, ActsPerPause);
        }
    }

    void Plan(Cell? cell, int acts)
    {
        for (var i = 0; i < acts; i++) plannedCells.Enqueue(cell);
    }

    /// <summary>Draws a cable through these cells, without the delays of a child.</summary>
    public static void DrawCable(Play play, jgdBoard board, params IReadOnlyList<Cell> cells)
    {
        play.Down(ScreenPositionOf(cells[0], board));
        foreach (var cell in cells) play.MoveTo(ScreenPositionOf(cell, board));
        play.Up();
    }

    /// <summary>The middle of the board is the middle of the screen.</summary>
    public static Vector2 ScreenPositionOf(Cell cell, jgdBoard board) => Screen.Size / 2 + board.PositionOf(cell);
}

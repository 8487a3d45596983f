using Whale.PlacementPuzzles.BlockPuzzle;

namespace Whale.Tests.Games;

/// <summary>Solves the block puzzle as a child would: drags the shapes one by one to their positions in the solution.</summary>
sealed class BlockPuzzlePlayer(Play play)
{
    // In each turn, the child first holds the shape where it lies, then at its goal, and finally lifts the finger. A simulated child looks
    // ten times per second, so a turn lasts 2 s.
    const int LooksUntilDrag = 4;
    const int LooksUntilDrop = 10;
    const int LooksInTurn = 20;

    /// <summary>Number of looks in the current turn.</summary>
    int lookCount;

    /// <summary>Number of turns so far. In each turn, the child drags another shape, so one that doesn't fit yet can wait.</summary>
    int turnCount;

    PtGameManager Game => play.Get<PtGameManager>();
    PtGameArea Area => play.Get<PtGameArea>();

    public void Fit(SimulatedChild child)
    {
        var misplacedShapes = Area.Shapes.Where(shape => shape.PlacedCell != shape.Goal).ToArray();
        if (!Game.IsPlaying || misplacedShapes.Length == 0) return;

        lookCount = (lookCount + 1) % LooksInTurn;
        if (lookCount == 0) turnCount++;
        // The dragged shape counts as misplaced until it is dropped, so it is the same one during the whole drag.
        var shape = misplacedShapes[turnCount % misplacedShapes.Length];
        if (lookCount < LooksUntilDrag)
        {
            var shapePosition = shape.PlacedCell is { } cell ? Area.PositionOf(cell) : shape.TrayPosition;
            child.Hold(OnScreen(shapePosition));
        }
        else if (lookCount < LooksUntilDrop)
        {
            child.Hold(OnScreen(FingerPositionFor(shape, shape.Goal)));
        }
        // In the rest of the turn, Hold isn't called, so the finger is lifted.
    }

    /// <summary>Returns where the finger has to be, so that the shape that floats above it lies on its goal.</summary>
    public Vector2 FingerPositionFor(ShapeObject shape, Cell goal)
    {
        var heightAboveFinger = shape.CoveredSize.Y / 2;
        var middleOfShape = Area.PositionOf(goal) - shape.Anchor;
        return middleOfShape - new Vector2(0, heightAboveFinger);
    }

    /// <summary>Converts a position in the game area to the screen.</summary>
    public Vector2 OnScreen(Vector2 areaPosition) => Area.Node.Get<Box>()!.LocalToScreen(areaPosition);
}

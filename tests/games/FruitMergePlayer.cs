using Whale.MatchPuzzles.FruitMerge;

namespace Whale.Tests.Games;

/// <summary>Drops a fruit on a matching one if possible, and otherwise where there is room.</summary>
sealed class FruitMergePlayer(Play play)
{
    /// <summary>Height of the line above which no fruit may stay.</summary>
    public const float LineY = 7;

    HdGameManager Game => play.Get<HdGameManager>();

    public void DropAtBestPosition(SimulatedChild child)
    {
        if (Game.GetCurrentFruit() is not { } heldFruit) return;
        var x = FindBestX(heldFruit);
        child.Tap(ScreenPositionAt(x));
    }

    /// <summary>Moves the held fruit with the arrow keys to the best position and drops it there, or waits for the next fruit.</summary>
    public void SteerAndDrop()
    {
        if (Game.GetCurrentFruit() is { } heldFruit)
        {
            SteerTo(FindBestX(heldFruit), heldFruit.Node);
            play.Tap(Key.Down);
        }
        play.Frames(1);
    }

    void SteerTo(float goalX, Node fruit)
    {
        play.Until(() => !Game.IsPlaying || HasArrived(), () => HoldArrow(goalX - fruit.Position2D.X));
        HoldArrow(0);

        bool HasArrived() => MathF.Abs(fruit.Position2D.X - goalX) < 0.06f;
    }

    /// <summary>Presses the arrow key for this direction, and releases the other one. 0 releases both.</summary>
    void HoldArrow(float direction)
    {
        play.Hold(Key.Left, isHeld: direction < 0);
        play.Hold(Key.Right, isHeld: direction > 0);
        play.Frames(1);
    }

    /// <summary>Returns where to touch the screen so that the fruit moves to this horizontal position. The height doesn't matter.</summary>
    public Vector2 ScreenPositionAt(float x) => play.World.Viewport.WorldToScreen(new(x, 1, 0));

    float FindBestX(HdFruit heldFruit)
    {
        // From one edge of the box to the other.
        float[] positions = [-4.5f, -4, -3.5f, -3, -2.5f, -2, -1.5f, -1, -0.5f, 0, 0.5f, 1, 1.5f, 2, 2.5f, 3, 3.5f, 4, 4.5f];
        return positions.MaxBy(x => WorthOf(heldFruit.fruitType, x));
    }

    /// <summary>Rates a position at which the player could drop a fruit. The best one has the highest value.</summary>
    float WorthOf(FruitType type, float x)
    {
        // The fruit lands on the highest object below its middle or its sides.
        var radius = FruitKind.Of(type).Radius * 0.9f;
        float[] rays = [x - radius, x, x + radius];
        var ground = rays.Select(HighestObjectAt).MinBy(hit => hit.Distance);

        // The player prefers low positions, and those on the left.
        var worth = ground.Distance * 0.4f - x * 0.05f;
        if (ground.Collider.Node.Get<HdFruit>() is not { } fruitBelow) return worth;
        if (fruitBelow.fruitType == type) return worth + 20 - MathF.Abs(fruitBelow.Node.Position2D.X - x);
        if (fruitBelow.fruitType == type + 1) return worth + 3; // After its next merge, the fruit will match the one below.
        if (fruitBelow.fruitType < type) return worth - 2; // The smaller fruit would be buried.
        return worth;

        RaycastHit HighestObjectAt(float x) => play.World.Physics2D.Raycast(new(x, LineY - 0.1f), -Vector2.UnitY)!.Value;
    }
}

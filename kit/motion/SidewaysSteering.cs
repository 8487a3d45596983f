namespace Whale.Kit;

/// <summary>
/// Steers an object to the left and right with two buttons or with a finger. A short tap leads the object all the way to the tapped point,
/// because many children tap where it should go. After a longer press, it stops when the finger is lifted.
/// </summary>
public sealed class SidewaysSteering(Entity entity)
{
    readonly Node node = entity.ToNode();

    /// <summary>Horizontal position to which the object moves, or null.</summary>
    float? goalX;

    /// <summary>Seconds for which the player has held the pointer down in the world.</summary>
    float heldSeconds;

    /// <summary>Returns the direction in which the object has to move, from -1 (left) to 1 (right). Call it in every update.</summary>
    public float UpdateDirection(Button? left, Button? right)
    {
        var buttonDirection = Steering.ByButtons(left, right);
        if (buttonDirection != 0)
        {
            goalX = null;
            return buttonDirection;
        }
        UpdateGoal(node.World.Pointer);
        return goalX is { } x ? Math.Clamp(x - node.Position2D.X, -1, 1) : 0;
    }

    void UpdateGoal(Pointer pointer)
    {
        if (pointer.IsHeldInWorld)
        {
            goalX = pointer.PositionInWorld.X;
            heldSeconds += node.World.Time.Delta;
            return;
        }
        var wasLongPress = heldSeconds > Steering.MaxTapSeconds;
        if (wasLongPress) goalX = null;
        heldSeconds = 0;
    }

    /// <summary>Stops the object. Call this between two rounds.</summary>
    public void Stop() => goalX = null;
}

using Whale.TapGames.TapBird;

namespace Whale.Tests.Games;

/// <summary>Plays TapBird like a child who sees the gap in the next column, and flaps when the bird gets too low for this gap.</summary>
sealed class TapBirdPlayer(Play play)
{
    Bird Bird => play.Get<Bird>();
    Vector2 BirdPosition => Bird.Node.Position2D;

    /// <summary>Flaps if the bird will be too low by the time the child has reacted.</summary>
    public void LookAhead(SimulatedChild child)
    {
        var isFlying = play.Get<GameControl>().gameStarted; // The first tap of a round releases the bird.
        if (!isFlying || YAfter(child.Reaction) < TargetY()) child.Tap(Key.Space);
    }

    /// <summary>Flaps if the bird is already too low, or almost. Until the child has reacted, the bird sinks further.</summary>
    public void React(SimulatedChild child)
    {
        const float margin = 0.5f;
        if (BirdPosition.Y < TargetY() + margin) child.Tap(Key.Space);
    }

    /// <summary>Returns the bird's vertical position after this many seconds without a flap.</summary>
    float YAfter(float seconds)
    {
        var body = Bird.Node.Get<Body2D>()!;
        var gravity = play.World.Physics2D.Gravity.Y * body.GravityScale;
        return BirdPosition.Y + body.Velocity.Y * seconds + gravity * seconds * seconds / 2;
    }

    /// <summary>
    /// Returns the vertical position at which the bird should fly: slightly below the centre of the next gap, or in the middle
    /// of the screen if the gap is still far away.
    /// </summary>
    float TargetY()
    {
        var passedX = BirdPosition.X - 1; // The bird is still between the parts of a column until the column is this far to the left.
        var columnsAhead = play.World.FindAll<Column>().Where(column => column.Node.Position2D.X > passedX);
        var nextColumn = columnsAhead.MinBy(column => column.Node.Position2D.X);
        if (!nextColumn) return 0;

        var gapPosition = nextColumn.Node.Position2D;
        var isFarAway = gapPosition.X >= BirdPosition.X + 8;
        return isFarAway ? 0 : gapPosition.Y - 0.7f;
    }
}

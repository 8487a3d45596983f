using Whale.Runners.StripSwapper;

namespace Whale.Tests.Games;

/// <summary>Plays StripSwapper like a child who looks at the next stone on the bridge.</summary>
sealed class StripSwapperPlayer(Play play)
{
    /// <summary>A stone can still hit the monkey until the monkey is this far past it.</summary>
    const float SafeDistance = 2;

    /// <summary>Distance to a stone at which the child switches sides.</summary>
    const float SwapDistance = 6;

    /// <summary>Distance to a stone at which the child jumps.</summary>
    const float JumpDistance = 2;

    Node Monkey => play.Get<kpPlayer>().Node;

    /// <summary>Jumps over a stone that blocks both sides of the bridge. Switches sides to avoid a stone that blocks only one.</summary>
    public void Dodge(SimulatedChild child)
    {
        var speed = Monkey.Get<Body2D>()!.Velocity.X;
        var xAfterReaction = Monkey.Position2D.X + speed * child.Reaction;
        var stone = NextStone(xAfterReaction);
        var distance = stone.X - xAfterReaction;

        var blocksBothSides = MathF.Abs(stone.Y) < 0.3f;
        if (blocksBothSides)
        {
            if (distance < JumpDistance) child.Tap(Key.Space);
            return;
        }

        var isMonkeyBelow = Monkey.Position2D.Y < 0;
        var isStoneBelow = stone.Y < 0;
        var isOnSameSide = isStoneBelow == isMonkeyBelow;
        if (isOnSameSide && distance < SwapDistance) child.Tap(isMonkeyBelow ? Key.Up : Key.Down);
    }

    /// <summary>Returns the position of the next stone for a monkey at this horizontal position.</summary>
    Vector2 NextStone(float monkeyX)
    {
        var stones = play.Tagged("Obstacle").Select(stone => stone.Position2D);
        // There is always a stone ahead, because the game moves the passed ones there.
        return stones.Where(stone => stone.X > monkeyX - SafeDistance).MinBy(stone => stone.X);
    }
}

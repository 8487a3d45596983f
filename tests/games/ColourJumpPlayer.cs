using Whale.Jumps.ColourJump;

namespace Whale.Tests.Games;

/// <summary>Lets the jellyfish swim up if no animal will be in its way.</summary>
sealed class ColourJumpPlayer(Play play)
{
    /// <summary>The simulated child decides this many times per second.</summary>
    const float LooksPerSecond = 10;

    /// <summary>The jellyfish swims up only if no animal is within this distance above it.</summary>
    const float FreeHeight = 3.1f;

    /// <summary>An animal touches the jellyfish if its horizontal distance is smaller than this.</summary>
    const float TouchDistance = 1.4f;

    /// <summary>Horizontal position of each animal when the child looked last.</summary>
    readonly Dictionary<Node, float> previousX = [];

    public void SwimWhenFree(SimulatedChild child)
    {
        var height = JellyfishHeightAtTap(child);
        var isFree = true;
        // Looks at every animal, even if the path isn't free, because the next look needs all their positions.
        foreach (var collider in play.World.FindAll<Collider>())
        {
            var isAnimal = collider.IsTrigger;
            if (!isAnimal) continue;
            var position = collider.Node.Position2D;
            var velocityX = WatchVelocityX(collider.Node);
            var isAboveJellyfish = position.Y >= height && position.Y <= height + FreeHeight;
            if (isAboveJellyfish && WillCrossMiddle(position.X, velocityX)) isFree = false;
        }
        if (isFree) child.Tap(Key.Space);
    }

    /// <summary>Predicts roughly how high the jellyfish is when the child's tap takes effect.</summary>
    float JellyfishHeightAtTap(SimulatedChild child)
    {
        var jellyfish = play.Get<Player>().Node;
        var height = jellyfish.Position2D.Y;
        var speed = jellyfish.Get<Body2D>()!.Velocity.Y;
        var isSinking = speed <= 0;
        if (isSinking) return height + speed * child.Reaction;

        // When the tap takes effect, a rising jellyfish is near its highest point, which is v² / 2g above its current height.
        const float twiceGravity = 9; // while the jellyfish rises
        return height + speed * speed / twiceGravity;
    }

    /// <summary>Returns an animal's horizontal velocity since the child last looked, or 0 if the animal is new.</summary>
    float WatchVelocityX(Node animal)
    {
        var x = animal.Position2D.X;
        var lastX = previousX.GetValueOrDefault(animal, x);
        previousX[animal] = x;
        return (x - lastX) * LooksPerSecond;
    }

    /// <summary>
    /// Returns whether an animal will be in the middle, where the jellyfish swims, during the two seconds after the tap.
    /// </summary>
    static bool WillCrossMiddle(float x, float velocityX)
    {
        const float secondsUntilTap = 0.6f; // about the reaction time of a simulated child
        const float endSeconds = 2.6f;
        for (var seconds = secondsUntilTap; seconds < endSeconds; seconds += 0.1f)
        {
            if (MathF.Abs(x + velocityX * seconds) <= TouchDistance) return true;
        }
        return false;
    }
}

using Whale.Runners.HeroDash;

namespace Whale.Tests.Games;

/// <summary>Decides how a <see cref="SimulatedChild"/> passes the obstacles in the water.</summary>
sealed class HeroDashPlayer(Play play)
{
    /// <summary>The dash has to begin this many units in front of the ice.</summary>
    const float DashDistance = 8;

    xqcHero Hero => play.Get<xqcHero>();

    /// <summary>Speed of the swimming hero in units per second.</summary>
    float SwimmingSpeed => Hero.runningSpeed * Hero.SpeedCoefficient;

    /// <summary>Lets the child jump over rocks, dive under buoys and dash through ice.</summary>
    public void PassObstacles(SimulatedChild child)
    {
        if (Hero.IsDashing) return;
        var heroXAfterReaction = Hero.Node.Position2D.X + SwimmingSpeed * child.Reaction;
        if (FindNextObstacle(heroXAfterReaction) is not { } obstacle) return;

        var distance = obstacle.Position2D.X - heroXAfterReaction;
        var (key, distanceToAct) = obstacle.Name switch
        {
            "Rock" => (Key.Up, DistanceToTopOfJump()),
            "Buoy" => (Key.Down, DistanceToBottomOfDive()),
            _ => (Key.Space, DashDistance), // ice
        };
        if (distance < distanceToAct) child.Tap(key);
    }

    /// <summary>Returns the next obstacle on the screen, or null if the child can't see one yet.</summary>
    Node? FindNextObstacle(float heroX)
    {
        var screenEdgeX = VisibleArea.Window(play.World).Max.X;
        var obstacles = play.World.FindAll<BoxCollider2D>().Select(collider => collider.Node);
        var obstaclesAhead = obstacles.Where(obstacle => obstacle.Position2D.X > heroX);
        var visibleObstacles = obstaclesAhead.Where(obstacle => obstacle.Position2D.X < screenEdgeX);
        return visibleObstacles.MinBy(obstacle => obstacle.Position2D.X);
    }

    /// <summary>Returns how far the hero moves forwards until a jump is at its highest point.</summary>
    float DistanceToTopOfJump()
    {
        const float extraSpeed = 4.5f; // The hero moves forwards faster during a jump.
        const float secondsToTop = 0.41f;
        return (SwimmingSpeed + extraSpeed) * secondsToTop;
    }

    /// <summary>Returns how far the hero moves forwards until a dive is at its lowest point.</summary>
    float DistanceToBottomOfDive()
    {
        const float extraSpeed = 5; // The hero moves forwards faster during a dive, too.
        const float secondsToBottom = 0.25f;
        return (SwimmingSpeed + extraSpeed) * secondsToBottom;
    }
}

namespace Whale.Jumps.TwoBalls;

/// <summary>
/// Adds the obstacles: first the gates, and then the moving obstacles in random order. The easiest moving obstacle comes most often.
/// </summary>
public sealed class sqtzObstacleManager : Component
{
    /// <summary>
    /// The distance between two obstacles is up to this much larger than <see cref="distanceBetweenTwoObstacles"/>. It varies, so that the
    /// balls can't get through without taps.
    /// </summary>
    const float MaxAdditionalDistance = 2;

    /// <summary>Vertical distance between the balls and the first gate at the start.</summary>
    const float FirstGateDistance = 5;

    /// <summary>Smallest distance between two obstacles. Below 5, the balls have hardly any room between them.</summary>
    public float distanceBetweenTwoObstacles = 7;

    /// <summary>The next obstacle is added when the balls are this far above the current one.</summary>
    public float checkPos = 5;

    /// <summary>
    /// Vertical position of the balls, relative to an obstacle, when the child gets a point. Negative means below the obstacle.
    /// </summary>
    public float pointPos = -1.7f;

    public sqtzPlayerController player;

    /// <summary>Random order of the moving obstacles. In place of entry 0, the easiest obstacle begins each new order.</summary>
    readonly int[] indexList = [.. Enumerable.Range(0, Obstacles.Moving.Length)];

    /// <summary>Current position in the <see cref="indexList"/>.</summary>
    int position;

    /// <summary>Number of obstacles added in this round.</summary>
    int count;

    /// <summary>Removes all obstacles, and adds the first gate.</summary>
    public void Prepare()
    {
        foreach (var obstacle in Node.Children) obstacle.Destroy();
        Random.Shuffle(indexList);
        count = 0;
        position = 0;
        Spawn(sqtzPlayerController.StartPosition.Y - FirstGateDistance);
    }

    /// <summary>Adds an obstacle below the one at this height.</summary>
    public void SpawnBelow(float height)
    {
        var maxDistance = distanceBetweenTwoObstacles + MaxAdditionalDistance;
        Spawn(height - Random.Range(distanceBetweenTwoObstacles, maxDistance));
    }

    void Spawn(float height)
    {
        var isGate = count < Obstacles.Gates.Length;
        var template = isGate ? Obstacles.Gates[count] : Obstacles.Moving[GetIndexOfObstacleList()];
        // The first gate is so wide that the balls fit through at any angle.
        var isNarrowGate = isGate && count > 0;
        count++;

        var obstacle = template.Instantiate(Node, new(0, height, 0));
        obstacle.Add(new sqtzObstacleController { Manager = this, IsNarrowGate = isNarrowGate });
    }

    /// <summary>Moves on to the next moving obstacle, and returns its index.</summary>
    int GetIndexOfObstacleList()
    {
        position++;
        var isOrderFinished = position == indexList.Length;
        if (!isOrderFinished) return indexList[position];

        Random.Shuffle(indexList);
        position = 0;
        const int easiestObstacle = 0;
        return easiestObstacle;
    }
}

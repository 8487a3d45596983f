namespace Whale.Jumps.TwoBalls;

/// <summary>
/// Adds the obstacles: first the gates, and then the moving obstacles in random order. The easiest moving obstacle comes most often.
/// </summary>
public sealed class sqtzObstacleManager : Component
{
    /// <summary>
    /// Smallest and largest distance between two obstacles. The distance varies, so that the balls can't get through without taps.
    /// </summary>
    const float leastDistance = 7, mostDistance = 9;

    public sqtzPlayerController player;

    readonly int[] indexList = [.. Enumerable.Range(0, Obstacles.Moving.Length)];
    int count, position;

    /// <summary>Removes all obstacles, and adds the first gate.</summary>
    public void Prepare()
    {
        foreach (var old in Node.Children) old.Destroy();
        Random.Shuffle(indexList);
        (count, position) = (0, 0);
        Spawn(sqtzPlayerController.StartPosition.Y - 5);
    }

    public void SpawnBelow(float height) => Spawn(height - Random.Range(leastDistance, mostDistance));

    void Spawn(float height)
    {
        var moving = count++ - Obstacles.Gates.Length;
        var template = moving < 0 ? Obstacles.Gates[^-moving] : Obstacles.Moving[GetIndexOfObstacleList()];
        var node = template.InstantiateHidden(Node, new(0, height, 0));
        // The first gate is so wide that the balls fit through at any angle.
        node.Add(new sqtzObstacleController { Manager = this, IsNarrowGate = count > 1 && moving < 0 });
        node.Show();
    }

    int GetIndexOfObstacleList()
    {
        if (++position < indexList.Length) return indexList[position];
        position = 0;
        Random.Shuffle(indexList);
        return 0;
    }
}

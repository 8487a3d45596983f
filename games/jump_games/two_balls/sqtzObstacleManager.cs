namespace Whale.Jumps.TwoBalls;

/// <summary>Adds the obstacles: first the gates, then the moving ones in random order, with the easiest as every fourth.</summary>
public sealed class sqtzObstacleManager : Component
{
    /// <summary>Distance between two obstacles. If it were always the same, the balls would fall through them without a tap.</summary>
    const float leastDistance = 7, mostDistance = 9;

    public sqtzPlayerController player;

    readonly int[] indexList = [.. Enumerable.Range(0, Obstacles.Moving.Length)];
    int count, position;

    /// <summary>Starts again with only the first gate.</summary>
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
        // The balls fit through the first gate at any angle.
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

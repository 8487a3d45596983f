namespace Whale.Jumps.TwoBalls;

/// <summary>
/// Brings the obstacles one after another: the gates first, then rounds through most of the moving kinds in any order, each ending with
/// the easiest.
/// </summary>
public sealed class sqtzObstacleManager : Component
{
    /// <summary>From one to the next. If it were always the same, the balls would fit through one after another with no tap at all.</summary>
    const float leastDistance = 7, mostDistance = 9;

    public sqtzPlayerController player;

    readonly int[] indexList = [.. Enumerable.Range(0, Obstacles.Moving.Length)];
    int count, position;

    /// <summary>Only the first gate stands there.</summary>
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
        // Through the first one the balls fit anyhow.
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

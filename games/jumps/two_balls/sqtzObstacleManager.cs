namespace Whale.Jumps.TwoBalls;

/// <summary>Brings the obstacles one after another: the gates first, then rounds through most of them, each ending with the easiest.</summary>
public sealed class sqtzObstacleManager : Component
{
    const int FirstGates = 3;

    public sqtzPlayerController player;

    readonly int[] indexList = [.. Enumerable.Range(0, Obstacles.All.Length)];
    int gates, position;

    /// <summary>Only the first gate stands there.</summary>
    public void Prepare()
    {
        foreach (var old in Node.Children) old.Destroy();
        (gates, position) = (0, 0);
        Random.Shuffle(indexList);
        Spawn(sqtzPlayerController.StartPlace.Y - 5);
    }

    public void Spawn(float height)
    {
        var index = gates < FirstGates ? gates++ : GetIndexOfObstacleList();
        var node = Obstacles.All[index].MakeHidden(Node, new(0, height, 0));
        node.Add(new sqtzObstacleController { Manager = this });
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

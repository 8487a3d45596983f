namespace Whale.Jumps.TwoBalls;

/// <summary>Brings the obstacles one after another. After a round through most of them comes the easiest one.</summary>
public sealed class sqtzObstacleManager : Component
{
    public sqtzPlayerController player;

    readonly int[] indexList = [.. Enumerable.Range(0, Obstacles.All.Length)];
    int position;

    /// <summary>Nothing but the first one stands there.</summary>
    public void Prepare()
    {
        foreach (var old in Node.Children) old.Destroy();
        position = 0;
        Random.Shuffle(indexList);
        Make(Obstacles.All[0], sqtzPlayerController.StartPlace.Y - 5);
    }

    public void Spawn(float height) => Make(Obstacles.All[GetIndexOfObstacleList()], height);

    int GetIndexOfObstacleList()
    {
        if (++position < indexList.Length) return indexList[position];
        position = 0;
        Random.Shuffle(indexList);
        return 0;
    }

    void Make(Template obstacle, float height)
    {
        var node = obstacle.MakeHidden(Node, new(0, height, 0));
        node.Add(new sqtzObstacleController { Manager = this });
        node.Show();
    }
}

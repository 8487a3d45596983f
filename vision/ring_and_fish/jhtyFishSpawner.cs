namespace Whale.Vision.RingAndFish;

/// <summary>Creates fish at random positions.</summary>
public sealed class jhtyFishSpawner : Component
{
    /// <summary>All kinds of fish, in the order in which they first appear.</summary>
    public Template[] fishTemplates = [];

    public float spawnAreaWidth = 2000;
    public float spawnAreaHeight = 800;

    /// <summary>All fish of the round, including those that have been caught and destroyed.</summary>
    readonly List<Node> activeFishList = [];

    /// <param name="kindCount">Number of kinds of fish to choose from.</param>
    /// <param name="maxSpeed">Maximum speed in points per second.</param>
    public void SpawnFish(jhtyGameManager game, int kindCount, float maxSpeed)
    {
        var right = spawnAreaWidth / 2;
        var top = spawnAreaHeight / 2;
        var position = new Vector3(Random.Range(-right, right), Random.Range(-top, top), 0);
        var kind = Random.Range(0, Math.Min(kindCount, fishTemplates.Length));
        var fish = fishTemplates[kind].Instantiate(Node, position);
        fish.Add(new jhtyFish { game = game, maxSpeed = maxSpeed, leftBoundary = -right, rightBoundary = right });
        activeFishList.Add(fish);
        Log.Info($"生成小鱼，位置: {position}, 当前小鱼数量: {GetCurrentFishCount()}");
    }

    /// <summary>Returns the number of fish that haven't been caught yet.</summary>
    public int GetCurrentFishCount() => activeFishList.Count(fish => !fish.IsDestroyed);

    public Node? NearestFish(Vector2 position) =>
        activeFishList.Where(fish => !fish.IsDestroyed).MinBy(fish => Vector2.Distance(fish.LocalPosition2D, position));

    public void ClearAllFish()
    {
        foreach (var fish in activeFishList) fish.Destroy();
        activeFishList.Clear();
    }
}

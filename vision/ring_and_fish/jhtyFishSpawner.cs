namespace Whale.Vision.RingAndFish;

/// <summary>Creates fish at random positions.</summary>
public sealed class jhtyFishSpawner : Component
{
    // Size of the area in which fish appear, in points. It lies in the middle of the screen.
    public float spawnAreaWidth = 2000;
    public float spawnAreaHeight = 800;

    // Horizontal positions at which fish turn back, in points from the middle of the screen.
    public float leftBoundary = -1000;
    public float rightBoundary = 1000;

    /// <summary>Speed of the slowest fish in points per second.</summary>
    public float minSpeed = 50;

    /// <summary>Speed of the fastest fish in points per second. Such fish only appear late in a game.</summary>
    public float maxSpeed = 200;

    /// <summary>All kinds of fish, in the order in which they first appear.</summary>
    public Template[] fishTemplates = [];

    /// <summary>All fish of the round, including those that have been caught and destroyed.</summary>
    readonly List<Node> activeFishList = [];

    /// <param name="kindCount">Number of kinds of fish to choose from.</param>
    /// <param name="speedRange">The fish is at most this much faster than <see cref="minSpeed"/>, in points per second.</param>
    public void SpawnFish(jhtyGameManager game, int kindCount, float speedRange)
    {
        var right = spawnAreaWidth / 2;
        var top = spawnAreaHeight / 2;
        var position = new Vector3(Random.Range(-right, right), Random.Range(-top, top), 0);
        var kind = Random.Range(0, Math.Min(kindCount, fishTemplates.Length));
        var fish = fishTemplates[kind].Instantiate(Node, position);
        fish.Add(new jhtyFish
        {
            game = game,
            minSpeed = minSpeed,
            maxSpeed = MathF.Min(maxSpeed, minSpeed + speedRange),
            leftBoundary = leftBoundary,
            rightBoundary = rightBoundary,
        });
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

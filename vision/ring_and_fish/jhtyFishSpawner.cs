namespace Whale.Vision.RingAndFish;

/// <summary>Creates fish at random positions.</summary>
public sealed class jhtyFishSpawner : Component
{
    /// <summary>All kinds of fish, in the order in which they first appear.</summary>
    public Template[] fishTemplates = [];

    public float spawnAreaWidth = 2000, spawnAreaHeight = 800;

    readonly List<Node> activeFishList = [];

    /// <param name="kinds">Number of kinds of fish to choose from.</param>
    /// <param name="speed">Maximum speed in points per second.</param>
    public void SpawnFish(jhtyGameManager game, int kinds, float speed)
    {
        var (right, top) = (spawnAreaWidth / 2, spawnAreaHeight / 2);
        var position = new Vector3(Random.Range(-right, right), Random.Range(-top, top), 0);
        var fish = fishTemplates[Random.Range(0, Math.Min(kinds, fishTemplates.Length))].Instantiate(Node, position);
        fish.Add(new jhtyFish { game = game, maxSpeed = speed, leftBoundary = -right, rightBoundary = right });
        activeFishList.Add(fish);
        Log.Info($"生成小鱼，位置: {position}, 当前小鱼数量: {GetCurrentFishCount()}");
    }

    public int GetCurrentFishCount() => activeFishList.Count(fish => fish);

    public Node? Nearest(Vector2 position) =>
        activeFishList.Where(fish => fish).MinBy(fish => Vector2.Distance(fish.LocalPosition2D, position));

    public void ClearAllFish()
    {
        foreach (var fish in activeFishList) fish.Destroy();
        activeFishList.Clear();
    }
}

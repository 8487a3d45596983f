namespace Whale.Vision.RingAndFish;

/// <summary>Puts fish anywhere in the sea.</summary>
public sealed class jhtyFishSpawner : Component
{
    public required Template fishTemplate;
    public float spawnAreaWidth = 2000, spawnAreaHeight = 800;

    readonly List<Node> activeFishList = [];

    public void SpawnFish()
    {
        var (right, top) = (spawnAreaWidth / 2, spawnAreaHeight / 2);
        var place = new Vector3(Random.Range(-right, right), Random.Range(-top, top), 0);
        activeFishList.Add(fishTemplate.Make(Node, place));
        Log.Info($"生成小鱼，位置: {place}, 当前小鱼数量: {GetCurrentFishCount()}");
    }

    public int GetCurrentFishCount() => activeFishList.Count(fish => fish);

    public void ClearAllFish()
    {
        foreach (var fish in activeFishList) fish.Destroy();
        activeFishList.Clear();
    }
}

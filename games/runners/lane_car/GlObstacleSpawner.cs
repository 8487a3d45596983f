namespace Whale.Runners.LaneCar;

/// <summary>Moves cars and coins down the road, and raises a signal when the child's car touches one.</summary>
public sealed class GlObstacleSpawner : Component
{
    const int maxCarsCount = 6, maxCarsPerSpawn = 2;

    /// <summary>Heights at which objects appear and disappear. Both are off-screen even in a tall window.</summary>
    const float SpawnY = 10, DespawnY = -10;

    /// <summary>Rows of cars per second.</summary>
    const float spawnRate = 0.6f;

    /// <summary>A new coin can appear this many times per second.</summary>
    const float coinSpawnRate = 2;

    const float coinSpawnChance = 0.8f;

    /// <summary>Minimum distance between two objects in a lane when they appear.</summary>
    const float Room = 1.8f;

    /// <summary>
    /// Minimum distance between a coin and the next car in the lane, so that a child who takes the coin can still avoid the car.
    /// </summary>
    const float RoomAfterCoin = 6;

    /// <summary>Seconds without cars at the start of a drive.</summary>
    const float FirstSpawn = 2;

    /// <summary>Maximum distances at which the child's car touches a car or a coin.</summary>
    static readonly Vector2 CarReach = new(1, 1.7f), CoinReach = new(1.05f, 1.3f);

    readonly List<Node> cars = [], coins = [];
    float nextSpawn, nextCoin;
    int rows;

    public required GlPlayerController player;

    public Signal Crashed { get; } = new();
    public Signal CoinTaken { get; } = new();

    public IEnumerable<Vector2> Cars => cars.Select(car => car.Position2D);

    public void ClearAllObjects()
    {
        foreach (var node in Node.Children) node.Destroy();
        cars.Clear();
        coins.Clear();
        (nextSpawn, nextCoin, rows) = (FirstSpawn, 0, 0);
    }

    /// <summary>Moves all cars and coins down the road, and adds new ones when it is time.</summary>
    public void Move(float distance)
    {
        if ((nextSpawn -= Time.Delta) <= 0) SpawnCars();
        if ((nextCoin -= Time.Delta) <= 0) SpawnCoin();
        foreach (var node in cars.Concat(coins)) node.Position2D -= new Vector2(0, distance);
        Leave(cars);
        Leave(coins);
        if (coins.Find(coin => Touches(coin, CoinReach)) is { } taken) Take(taken);
        if (cars.Exists(car => Touches(car, CarReach))) Crashed.Raise();
    }

    void SpawnCars()
    {
        nextSpawn += 1 / spawnRate;
        // The first cars come one at a time and never in the lane of the child's car.
        var isFirst = rows++ < 3;
        var lanes = FreeLanes(RoomAfterCoin).Where(lane => !isFirst || !IsInLane(lane));
        foreach (var lane in lanes.Take(Math.Min(isFirst ? 1 : maxCarsPerSpawn, maxCarsCount - cars.Count)))
            cars.Add(Place(Random.Pick(Props.Others), GlPlayerController.Width, lane));
    }

    /// <summary>Returns the lanes with enough room for a new object, in random order.</summary>
    int[] FreeLanes(float roomAfterCoin = Room)
    {
        int[] lanes = [.. Enumerable.Range(0, GlRoadController.Lanes)
            .Where(lane => !LiesIn(lane, cars, Room) && !LiesIn(lane, coins, roomAfterCoin))];
        Random.Shuffle(lanes);
        return lanes;
    }

    static bool LiesIn(int lane, List<Node> nodes, float room) =>
        nodes.Exists(node => node.Position2D.X == GlRoadController.LaneX(lane) && node.Position2D.Y > SpawnY - room);

    bool IsInLane(int lane) => MathF.Abs(GlRoadController.LaneX(lane) - player.Node.Position2D.X) < CarReach.X;

    void SpawnCoin()
    {
        nextCoin += 1 / coinSpawnRate;
        if (Random.Chance(coinSpawnChance)) coins.Add(Place(Art.Emoji("coin"), 0.85f, FreeLanes()[0]));
    }

    Node Place(Art look, float width, int lane)
    {
        var node = Node.AddChild("Thing").At(GlRoadController.LaneX(lane), SpawnY);
        node.AddPicture(look, width).Order = 2;
        return node;
    }

    static void Leave(List<Node> nodes)
    {
        foreach (var target in nodes.FindAll(node => node.Position2D.Y < DespawnY))
        {
            nodes.Remove(target);
            target.Destroy();
        }
    }

    bool Touches(Node node, Vector2 reach)
    {
        var direction = Vector2.Abs(node.Position2D - player.Node.Position2D);
        return direction.X < reach.X && direction.Y < reach.Y;
    }

    void Take(Node coin)
    {
        coins.Remove(coin);
        coin.ShowBurst(look: BurstLook.Sparkle);
        player.Flash();
        coin.Destroy();
        CoinTaken.Raise();
    }
}

namespace Whale.Runners.LaneCar;

/// <summary>Moves cars and coins down the road, and raises a signal when the child's car touches one.</summary>
public sealed class GlObstacleSpawner : Component
{
    // Vertical positions at which objects appear and disappear. Both are off-screen even in a tall window.
    public const float SpawnY = 10;
    const float DespawnY = -10;

    /// <summary>Minimum distance between two objects in a lane when they appear.</summary>
    const float MinDistance = 1.8f;

    /// <summary>
    /// Minimum distance between a coin and the next car in the lane, so that a child who takes the coin can still avoid the car.
    /// </summary>
    const float MinDistanceAfterCoin = 6;

    /// <summary>Seconds without cars at the start of a drive.</summary>
    const float FirstCarSeconds = 2;

    /// <summary>The first rows have only one car, which is never in the lane of the child's car.</summary>
    const int EasyRows = 3;

    // Distances in x and y at which the child's car touches another car or a coin.
    static readonly Vector2 CarContactDistance = new(1, 1.7f);
    static readonly Vector2 CoinContactDistance = new(1.05f, 1.3f);

    /// <summary>Maximum number of other cars on the road.</summary>
    public int maxCarsCount = 6;

    /// <summary>Maximum number of cars side by side. With six, they can block all lanes, and the child can't avoid a crash.</summary>
    public int maxCarsPerSpawn = 2;

    /// <summary>Rows of cars per second.</summary>
    public float spawnRate = 0.6f;

    /// <summary>A new coin can appear this many times per second.</summary>
    public float coinSpawnRate = 2;

    /// <summary>Probability that the coin really appears.</summary>
    public float coinSpawnChance = 0.8f;

    public required GlPlayerController player;

    readonly List<Node> cars = [];
    readonly List<Node> coins = [];

    float secondsToNextCars;
    float secondsToNextCoin;

    /// <summary>Number of rows of cars that have appeared in this drive.</summary>
    int rows;

    public Signal Crashed { get; } = new();
    public Signal CoinTaken { get; } = new();

    /// <summary>Positions of all cars except the child's.</summary>
    public IEnumerable<Vector2> CarPositions => cars.Select(car => car.Position2D);

    public void ClearAllObjects()
    {
        foreach (var node in Node.Children) node.Destroy();
        cars.Clear();
        coins.Clear();
        secondsToNextCars = FirstCarSeconds;
        secondsToNextCoin = 0;
        rows = 0;
    }

    /// <summary>
    /// Moves all cars and coins down the road, adds new ones when it is time, and raises a signal if the child's car touches one.
    /// </summary>
    /// <param name="distance">Distance by which the road has scrolled since the last frame.</param>
    /// <param name="seconds">Seconds since the last frame. They pass more slowly while the road is slower than usual.</param>
    public void Move(float distance, float seconds)
    {
        secondsToNextCars -= seconds;
        if (secondsToNextCars <= 0) SpawnCars();
        secondsToNextCoin -= seconds;
        if (secondsToNextCoin <= 0) SpawnCoin();

        var roadMovement = new Vector2(0, distance);
        foreach (var node in cars.Concat(coins)) node.Position2D -= roadMovement;
        RemovePassed(cars);
        RemovePassed(coins);

        if (coins.Find(coin => IsTouching(coin, CoinContactDistance)) is { } takenCoin) Take(takenCoin);
        if (cars.Exists(car => IsTouching(car, CarContactDistance))) Crashed.Raise();
    }

    /// <summary>Returns how far up the road is free for the child's car at this horizontal position. Beside the road, nothing is free.</summary>
    public float EndOfFreeRoad(float x)
    {
        if (MathF.Abs(x) > player.MaxX) return DespawnY;
        var passedY = player.Node.Position2D.Y - CarContactDistance.Y;
        var carsAhead = CarPositions.Where(car => MathF.Abs(car.X - x) < CarContactDistance.X && car.Y > passedY);
        return carsAhead.Select(car => car.Y).Append(SpawnY).Min();
    }

    void SpawnCars()
    {
        secondsToNextCars += 1 / spawnRate;
        var isEasy = rows < EasyRows;
        rows++;

        var lanes = FreeLanes(MinDistanceAfterCoin).Where(IsAllowed);
        var carsInRow = isEasy ? 1 : maxCarsPerSpawn;
        var newCarCount = Math.Min(carsInRow, maxCarsCount - cars.Count);
        foreach (var lane in lanes.Take(newCarCount))
        {
            var look = Random.Pick(Props.OtherCars);
            cars.Add(AddObject(look, GlPlayerController.Width, lane));
        }

        bool IsAllowed(int lane) => !isEasy || !IsPlayerIn(lane);
    }

    void SpawnCoin()
    {
        secondsToNextCoin += 1 / coinSpawnRate;
        if (!Random.Chance(coinSpawnChance)) return;
        var lanes = FreeLanes(MinDistance);
        // On a slow road with many cars and coins, all lanes can be occupied.
        if (lanes.Length > 0) coins.Add(AddObject(Art.Emoji("coin"), width: 0.85f, lanes[0]));
    }

    /// <summary>Returns the lanes with enough room for a new object, in random order.</summary>
    /// <param name="distanceToCoins">Minimum distance from the new object to the last coin in the lane.</param>
    int[] FreeLanes(float distanceToCoins)
    {
        var allLanes = Enumerable.Range(0, GlRoadController.LaneCount);
        var freeLanes = allLanes.Where(IsFree).ToArray();
        Random.Shuffle(freeLanes);
        return freeLanes;

        bool IsFree(int lane) => HasRoom(lane, cars, MinDistance) && HasRoom(lane, coins, distanceToCoins);
    }

    /// <summary>Whether none of the nodes is in this lane and close to the position at which new objects appear.</summary>
    static bool HasRoom(int lane, List<Node> nodes, float minDistance)
    {
        var laneX = GlRoadController.LaneX(lane);
        var maxY = SpawnY - minDistance;
        // Cars and coins stay exactly in the middle of their lane.
        return !nodes.Exists(node => node.Position2D.X == laneX && node.Position2D.Y > maxY);
    }

    bool IsPlayerIn(int lane) => MathF.Abs(GlRoadController.LaneX(lane) - player.Node.Position2D.X) < CarContactDistance.X;

    Node AddObject(Art look, float width, int lane)
    {
        var node = Node.AddChild("Thing").At(GlRoadController.LaneX(lane), SpawnY);
        node.AddPicture(look, width).Order = 2;
        return node;
    }

    static void RemovePassed(List<Node> nodes)
    {
        foreach (var passedNode in nodes.FindAll(node => node.Position2D.Y < DespawnY))
        {
            nodes.Remove(passedNode);
            passedNode.Destroy();
        }
    }

    bool IsTouching(Node node, Vector2 contactDistance)
    {
        var distance = Vector2.Abs(node.Position2D - player.Node.Position2D);
        return distance.X < contactDistance.X && distance.Y < contactDistance.Y;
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

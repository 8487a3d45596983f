namespace Whale.Runners.RoadRunner;

/// <summary>An endless road with five lanes. Tiles that the player has passed are reused far ahead, with new cars and coins.</summary>
public sealed class Road : Component
{
    public const float TileLength = 40;
    public const float LaneWidth = 4;

    /// <summary>Distance from the middle of the road to the middle of the outer lanes.</summary>
    public const float OuterLaneX = 8;

    /// <summary>Horizontal positions of the lanes, from left to right.</summary>
    public static readonly float[] Lanes = [-OuterLaneX, -LaneWidth, 0, LaneWidth, OuterLaneX];

    /// <summary>This many tiles are long enough to reach into the fog.</summary>
    const int TileCount = 8;

    /// <summary>There are no cars within this distance of the start.</summary>
    const float FirstCarZ = 100;

    /// <summary>Cars that drive towards the child appear only beyond this distance from the start.</summary>
    const float FirstReverseCarZ = 800;

    /// <summary>
    /// The first coin is this far from the start, so that a player who doesn't look at the screen usually crashes before reaching it.
    /// </summary>
    const float FirstCoinZ = 900;

    /// <summary>A car changes lanes only if other cars are at least this far away along the road.</summary>
    const float MinCarGap = 35;

    /// <summary>Distance behind the player at which objects are off-screen.</summary>
    const float InvisibleDistance = 20;

    /// <summary>At the start of a drive, cars are this many times as frequent as later.</summary>
    const float FirstCarFactor = 2;

    // Speeds of the other cars, in units per second.
    public float minCarSpeed = 26;
    public float maxCarSpeed = 32;

    /// <summary>Seconds that the child's car takes to change lanes. Other cars take twice as long.</summary>
    public float turnTime = 0.3f;

    /// <summary>Probability of a car on each tile. At the start of a drive, it is twice as high.</summary>
    public float carFrequency = 0.25f;

    /// <summary>Probability that a car drives towards the child.</summary>
    public float reverseCarFrequency = 0.05f;

    /// <summary>Probability of a coin on each tile.</summary>
    public float goldFrequency = 0.9f;

    /// <summary>Probability of a tree, a rock or a house at each possible position beside the road.</summary>
    public float treeAndRockFrequency = 0.8f;

    /// <summary>The tiles, from the nearest to the farthest.</summary>
    readonly Queue<RoadTile> tiles = [];

    readonly List<Coin> coins = [];

    /// <summary>Lane of the last new car. The next one gets another lane.</summary>
    float lastCarX;

    public Vector3 PlayerPosition { get; set; }

    public List<kbscCarController> Cars { get; } = [];

    /// <summary>Removes all cars and coins, and puts the tiles back to the start.</summary>
    public void Lay()
    {
        foreach (var coin in coins) coin.Node.Destroy();
        foreach (var car in Cars) car.Node.Destroy();
        coins.Clear();
        Cars.Clear();
        PlayerPosition = default;

        while (tiles.Count < TileCount) AddTile();
        // The first tile is behind the player, so that the road continues there.
        var z = -TileLength / 2;
        foreach (var tile in tiles)
        {
            Furnish(tile, z, carFrequency * FirstCarFactor);
            z += TileLength;
        }
    }

    void AddTile()
    {
        var ground = new BoxCollider3D { Size = new(200, 2, TileLength), Offset = new(0, -1, 0), Friction = 0.6f };
        // Every other tile has a lamp, alternately on the left and on the right.
        var lampSide = (tiles.Count % 4) switch
        {
            1 => -1,
            3 => 1,
            _ => 0,
        };
        var tile = Node.AddChild("Tile").With(ground).Add(new RoadTile { LampSide = lampSide });
        tiles.Enqueue(tile);
    }

    /// <summary>
    /// Returns whether this position is on the road, and so far from all other cars that the child can drive through the gap.
    /// </summary>
    public bool IsOnRoadAndFree(float x, float z)
    {
        var isOnRoad = MathF.Abs(x) <= OuterLaneX;
        return isOnRoad && !Cars.Exists(IsTooClose);

        bool IsTooClose(kbscCarController car)
        {
            var distanceAside = MathF.Abs(car.Node.Position.X - x);
            var distanceAlong = MathF.Abs(car.Node.Position.Z - z);
            // A distance of 0 along the road means that this is the car itself.
            return distanceAside < LaneWidth * 1.5f && distanceAlong is > 0 and < MinCarGap;
        }
    }

    protected override void OnUpdate()
    {
        ReuseNearestTile();
        RemovePassed(Cars, car => car.Node);
        RemovePassed(coins, coin => coin.Node);
        foreach (var coin in coins)
        {
            var offsetFromPlayer = coin.Node.Position - PlayerPosition;
            var isTouched = offsetFromPlayer is { Y: < 3, X: > -1.9f and < 1.9f, Z: > -2 and < 3 };
            if (isTouched) coin.Take();
        }
    }

    /// <summary>Moves the nearest tile to the far end of the road once the player has passed it.</summary>
    void ReuseNearestTile()
    {
        if (!tiles.TryPeek(out var nearest)) return;
        var endZ = nearest.Z + TileLength / 2;
        if (endZ >= PlayerPosition.Z - InvisibleDistance) return;
        tiles.Dequeue();
        tiles.Enqueue(nearest);
        Furnish(nearest, nearest.Z + TileCount * TileLength, carFrequency);
    }

    /// <summary>Removes the objects that the player has passed, and those that were destroyed already, such as taken coins.</summary>
    void RemovePassed<T>(List<T> items, Func<T, Node> nodeOf) => items.RemoveAll(item =>
    {
        var node = nodeOf(item);
        var isStillNeeded = node && node.Position.Z > PlayerPosition.Z - InvisibleDistance;
        if (!isStillNeeded) node.Destroy(); // does nothing if the node was destroyed already
        return !isStillNeeded;
    });

    /// <summary>Moves a tile to a new position, and adds scenery, and perhaps a car and a coin.</summary>
    /// <param name="carChance">Probability of a car on the tile.</param>
    void Furnish(RoadTile tile, float z, float carChance)
    {
        tile.Z = z;
        tile.Dress(treeAndRockFrequency);
        if (z < FirstCarZ) return;

        // The coin avoids this lane, even if no car is added.
        var carX = RandomLane(otherThan: lastCarX);
        if (Random.Chance(carChance))
        {
            lastCarX = carX;
            AddCar(carX, z);
        }
        if (z < FirstCoinZ || !Random.Chance(goldFrequency)) return;
        AddCoin(RandomLane(otherThan: carX), z);
    }

    void AddCar(float x, float z)
    {
        var node = Node.AddChild("Car");
        node.Position = new(x, 0, z);
        var car = node.Add(new kbscCarController
        {
            Road = this,
            isReverseCar = z > FirstReverseCarZ && Random.Chance(reverseCarFrequency),
            speed = Random.Range(minCarSpeed, maxCarSpeed),
        });
        Cars.Add(car);
    }

    void AddCoin(float x, float z)
    {
        var node = Node.AddChild("Gold");
        node.Position = new(x, 1.4f, z);
        node.UniformScale = 1.6f;
        coins.Add(node.Add<Coin>());
    }

    float RandomLane(float otherThan)
    {
        var x = Random.Pick(Lanes);
        return x == otherThan ? RandomLane(otherThan) : x;
    }
}

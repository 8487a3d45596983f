namespace Whale.Runners.RoadRunner;

/// <summary>An endless road with five lanes. Tiles that the player has passed are reused far ahead, with new cars and coins.</summary>
public sealed class Road : Component
{
    public const float TileLength = 40;
    public const float LaneWidth = 4;

    /// <summary>Distance from the middle of the road to the middle of the outer lanes.</summary>
    public const float Edge = 8;

    /// <summary>Horizontal positions of the lanes, from left to right.</summary>
    public static readonly float[] Lanes = [-Edge, -LaneWidth, 0, LaneWidth, Edge];

    const int Tiles = 8;
    const float ClearStart = 100, FirstReverse = 800;

    /// <summary>A car changes lanes only if other cars are at least this far away along the road.</summary>
    const float Gap = 35;

    /// <summary>Probability of a car on each tile of the road at the start of a drive. Later tiles have fewer cars.</summary>
    const float FirstCars = 0.5f;

    /// <summary>
    /// The first coin is this far from the start, so that a player who doesn't look at the screen usually crashes before reaching it.
    /// </summary>
    const float BeforeCoins = 900;

    /// <summary>Distance behind the player at which objects are off-screen.</summary>
    const float Behind = 20;

    const float minCarSpeed = 26, maxCarSpeed = 32;
    const float carFrequency = 0.25f, reverseCarFrequency = 0.05f, goldFrequency = 0.9f, treeAndRockFrequency = 0.8f;

    readonly Queue<RoadTile> tiles = [];
    readonly List<Coin> coins = [];
    float lastCarX;

    /// <summary>The player's position.</summary>
    public Vector3 Runner { get; set; }

    public List<kbscCarController> Cars { get; } = [];

    public void Lay()
    {
        foreach (var node in coins.Select(coin => coin.Node).Concat(Cars.Select(car => car.Node))) node.Destroy();
        coins.Clear();
        Cars.Clear();
        Runner = default;
        while (tiles.Count < Tiles)
        {
            var tile = Node.AddChild("Tile").With(new BoxCollider3D { Size = new(200, 2, TileLength), Offset = new(0, -1, 0), Friction = 0.6f });
            tiles.Enqueue(tile.Add(new RoadTile { LampSide = tiles.Count % 2 == 0 ? 0 : tiles.Count % 4 == 1 ? -1 : 1 }));
        }
        var z = -TileLength * 1.5f;
        foreach (var tile in tiles) Furnish(tile, z += TileLength, FirstCars);
    }

    /// <summary>Returns whether a car can move to this position and still leave a gap for the child's car.</summary>
    public bool IsFree(float x, float z) => MathF.Abs(x) <= Edge && !Cars.Exists(car =>
        MathF.Abs(car.Node.Position.X - x) < LaneWidth * 1.5f && MathF.Abs(car.Node.Position.Z - z) is > 0 and < Gap);

    protected override void OnUpdate()
    {
        if (tiles.TryPeek(out var nearest) && nearest.Z + TileLength / 2 < Runner.Z - Behind)
        {
            tiles.Enqueue(tiles.Dequeue());
            Furnish(nearest, nearest.Z + Tiles * TileLength, carFrequency);
        }
        Clear(Cars, car => car.Node);
        Clear(coins, coin => coin.Node);
        foreach (var coin in coins)
            if ((coin.Node.Position - Runner) is { Y: < 3, X: > -1.9f and < 1.9f, Z: > -2 and < 3 }) coin.Take();
    }

    void Clear<T>(List<T> items, Func<T, Node> nodeOf) => items.RemoveAll(item =>
    {
        if (nodeOf(item) && nodeOf(item).Position.Z > Runner.Z - Behind) return false;
        nodeOf(item).Destroy();
        return true;
    });

    /// <param name="cars">Chance of a car on the tile.</param>
    void Furnish(RoadTile tile, float z, float cars)
    {
        tile.Z = z;
        tile.Dress(treeAndRockFrequency);
        if (z < ClearStart) return;
        var carX = RandomLane(lastCarX);
        if (Random.Chance(cars))
        {
            lastCarX = carX;
            var car = Node.AddChild("Car");
            car.Position = new(carX, 0, z);
            Cars.Add(car.Add(new kbscCarController
            {
                Road = this,
                isReverseCar = z > FirstReverse && Random.Chance(reverseCarFrequency),
                speed = Random.Range(minCarSpeed, maxCarSpeed),
            }));
        }
        if (z < BeforeCoins || !Random.Chance(goldFrequency)) return;
        var coin = Node.AddChild("Gold");
        coin.Position = new(RandomLane(carX), 1.4f, z);
        coin.UniformScale = 1.6f;
        coins.Add(coin.Add<Coin>());
    }

    /// <summary>Returns a random lane other than the given one.</summary>
    float RandomLane(float otherThan)
    {
        var x = Random.Pick(Lanes);
        return x == otherThan ? RandomLane(otherThan) : x;
    }
}

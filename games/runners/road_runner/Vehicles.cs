namespace Whale.Runners.RoadRunner;

/// <summary>
/// Meshes of all cars. The child drives one of them. A car is made of blocks. The numbers of a block are its width, height and depth, and
/// then the position of its centre.
/// </summary>
static class Vehicles
{
    /// <summary>Scale of a car's node on the road. On the page where the child picks a car, this scale is 1.</summary>
    public const float ScaleOnRoad = 2;

    /// <summary>Scale of all meshes. With it, the long cars fit side by side on the page where the child picks one.</summary>
    const float MeshScale = 0.62f;

    const string WindowColor = "#BFE8FF";
    static readonly Color TyreColor = Color.Hex("#39425E");
    static readonly Color HubColor = Color.Hex("#DCE6F2");

    // A point that is listed twice makes a sharp edge.
    static readonly Mesh Tyre = Mesh.Lathe(
        sides: 10, new(0, -0.16f), new(0.42f, -0.16f), new(0.42f, -0.16f), new(0.42f, 0.16f), new(0.42f, 0.16f), new(0, 0.16f));

    static readonly Mesh Hub = Mesh.Lathe(sides: 8, new(0.22f, 0.17f), new(0, 0.17f));
    static readonly Mesh Wheel = Mesh.Join(Tyre.Painted(TyreColor), Hub.Painted(HubColor)).Rotated(0, 0, -90);

    static readonly Mesh Police = Mesh.Join(
        Car("#FFFFFF", "#4D96FF"),
        // The flashing lights
        Block(0.5f, 0.24f, 0.3f, -0.28f, 1.86f, -0.2f, "#FF3B5C"),
        Block(0.5f, 0.24f, 0.3f, 0.28f, 1.86f, -0.2f, "#4D96FF"));

    static readonly Mesh Taxi = Mesh.Join(
        Car("#FFC531", "#FFC531"),
        // The sign on the roof, and a dark stripe around the car
        Block(0.7f, 0.3f, 0.35f, 0, 1.88f, -0.2f, "#FFFFFF"),
        Block(2.06f, 0.16f, 2.6f, 0, 0.78f, 0, "#39425E"));

    static readonly Mesh Bus = Mesh.Join(
        Block(2.1f, 1.9f, 4.2f, 0, 1.45f, 0, "#FF8A3D"),
        // The windows on both sides, and those at the front and the back
        Block(2.16f, 0.6f, 3.9f, 0, 1.75f, 0, WindowColor),
        Block(1.8f, 0.7f, 4.26f, 0, 1.7f, 0, WindowColor),
        // A light stripe around the bus
        Block(2.14f, 0.2f, 4.24f, 0, 1.05f, 0, "#FFF3D6"),
        Wheels(1.35f),
        Lights(2.1f));

    static readonly Mesh Racer = Mesh.Join(
        Block(1.5f, 0.5f, 3.8f, 0, 0.62f, 0, "#7C5CFF"),
        Block(2.1f, 0.4f, 1.4f, 0, 0.6f, -0.5f, "#7C5CFF"),
        Block(0.9f, 0.5f, 1.2f, 0, 1.02f, -0.2f, WindowColor),
        // The spoiler with its two supports
        Block(2.1f, 0.14f, 0.6f, 0, 1.42f, -1.6f, "#FFD23F"),
        Block(0.14f, 0.6f, 0.4f, -0.7f, 1.1f, -1.6f, "#39425E"),
        Block(0.14f, 0.6f, 0.4f, 0.7f, 1.1f, -1.6f, "#39425E"),
        Wheels(1.2f),
        Lights(1.9f));

    static readonly Mesh FireTruck = Mesh.Join([
        Block(2.1f, 1.3f, 4.2f, 0, 1.15f, 0, "#FF4D4D"),
        Block(2.06f, 0.7f, 1.2f, 0, 2, 1.4f, WindowColor),
        Block(2.1f, 0.16f, 1.3f, 0, 2.4f, 1.4f, "#FF4D4D"),
        // The ladder on the roof, with five rungs
        Block(0.16f, 0.16f, 3, -0.4f, 2, -0.6f, "#FFFFFF"),
        Block(0.16f, 0.16f, 3, 0.4f, 2, -0.6f, "#FFFFFF"),
        .. Enumerable.Range(0, 5).Select(i => Block(0.7f, 0.1f, 0.12f, 0, 2, -1.8f + i * 0.6f, "#FFFFFF")),
        Block(2.14f, 0.18f, 4.24f, 0, 0.95f, 0, "#FFF3D6"),
        Wheels(1.35f),
        Lights(2.1f),
    ]);

    /// <summary>The cars that the child can buy and drive, like the animals in other games.</summary>
    public static IReadOnlyList<Character> All { get; } =
    [
        CharacterOf("RedCar", price: 0, Car("#FF5A5F", "#FF5A5F")),
        CharacterOf("Taxi", price: 25, Taxi),
        CharacterOf("Police", price: 50, Police),
        CharacterOf("Bus", price: 80, Bus),
        CharacterOf("FireTruck", price: 120, FireTruck),
        CharacterOf("Racer", price: 160, Racer),
    ];

    /// <summary>The other cars on the road.</summary>
    public static Mesh[] Traffic { get; } =
    [
        Car("#4D96FF", "#4D96FF").Scaled(MeshScale),
        Car("#7CC94F", "#7CC94F").Scaled(MeshScale),
        Car("#FF9DC4", "#FFFFFF").Scaled(MeshScale),
        Car("#B07CFF", "#B07CFF").Scaled(MeshScale),
        Taxi.Scaled(MeshScale),
        Bus.Scaled(MeshScale),
    ];

    static Character CharacterOf(string name, int price, Mesh mesh)
    {
        var figure = mesh.Scaled(MeshScale);
        return new(name, price, new Template(name, node => node.Add(new Model { Mesh = figure })));
    }

    static Mesh Car(string bodyColor, string roofColor) => Mesh.Join(
        Block(2, 0.75f, 3.8f, 0, 0.72f, 0, bodyColor),
        Block(1.7f, 0.72f, 1.9f, 0, 1.35f, -0.2f, WindowColor),
        Block(1.74f, 0.18f, 1.6f, 0, 1.72f, -0.2f, roofColor),
        Wheels(1.15f),
        Lights(1.9f));

    /// <param name="axleZ">Distance from the middle of the car to each axle.</param>
    static Mesh Wheels(float axleZ)
    {
        var rightWheels = Mesh.Join(Wheel.Moved(0.95f, 0.42f, axleZ), Wheel.Moved(0.95f, 0.42f, -axleZ));
        var leftWheels = rightWheels.Scaled(-1, 1, 1);
        return Mesh.Join(rightWheels, leftWheels);
    }

    /// <summary>Creates yellow lights at the front and red ones at the back.</summary>
    /// <param name="endZ">Distance from the middle of the car to its front and to its back.</param>
    static Mesh Lights(float endZ) => Mesh.Join(
        Block(0.4f, 0.26f, 0.1f, -0.65f, 0.85f, endZ, "#FFF3A6"),
        Block(0.4f, 0.26f, 0.1f, 0.65f, 0.85f, endZ, "#FFF3A6"),
        Block(0.4f, 0.26f, 0.1f, -0.65f, 0.85f, -endZ, "#FF2E4D"),
        Block(0.4f, 0.26f, 0.1f, 0.65f, 0.85f, -endZ, "#FF2E4D"));

    /// <summary>Creates a block with rounded edges. The position is that of its centre.</summary>
    static Mesh Block(float width, float height, float depth, float x, float y, float z, string color)
    {
        var smallestSide = MathF.Min(width, MathF.Min(height, depth));
        var edge = MathF.Min(0.22f, smallestSide / 3);
        return Mesh.Block(width, height, depth, edge).Moved(x, y, z).Painted(Color.Hex(color));
    }
}

namespace Whale.Runners.RoadRunner;

/// <summary>Meshes of the road and the land beside it.</summary>
static class Props
{
    public static Material RoadMaterial { get; } = new() { SelfIllumination = 0.8f };

    /// <summary>A piece of the road with the land beside it. It has enough vertices to follow the curve of the planet.</summary>
    public static Mesh Tile { get; } = Mesh.Join([
        // Grass, kerbs and road
        Strip(-110, -11.2f, 0, "#9BD86C"),
        Strip(11.2f, 110, 0, "#9BD86C"),
        Strip(-11.2f, -10.3f, 0.05f, "#FFE9BD"),
        Strip(10.3f, 11.2f, 0.05f, "#FFE9BD"),
        Strip(-10.3f, 10.3f, 0, "#8C9AC0"),
        // White lines at the edges of the road
        Strip(-10.1f, -9.8f, 0.03f, "#FFFFFF"),
        Strip(9.8f, 10.1f, 0.03f, "#FFFFFF"),
        .. Enumerable.Range(0, 12).Select(GrassPatch),
        .. Enumerable.Range(0, 22).Select(Flower),
        .. Enumerable.Range(0, 16).Select(LaneMark),
    ]);

    /// <summary>
    /// Objects that stand beside the road: three trees, a rock and a house. The numbers of a ball are its size, and then its position. Each
    /// point of a lathe is a radius and a height.
    /// </summary>
    public static Mesh[] Scenery { get; } =
    [
        Mesh.Join(Trunk(1.6f), Ball(3.4f, 0, 3, 0, "#4DB765"), Ball(2.2f, 0.7f, 4.4f, 0.2f, "#69CC7C")),
        Mesh.Join(Trunk(1.2f), FirTier(3.6f, 1), FirTier(2.9f, 2.5f), FirTier(2, 4)),
        Mesh.Join(Trunk(1.6f), Ball(3, 0, 3, 0, "#FF9DC4"), Ball(2, -0.7f, 4.2f, 0.1f, "#FFBFD8")),
        Mesh.Join(Ball(2.6f, 0, 0.5f, 0, "#B8C4DC"), Ball(1.6f, 1.3f, 0.3f, -0.4f, "#CBD5E8")),
        Mesh.Join(
            Mesh.Block(4, 3, 3.6f, edge: 0.1f).Moved(0, 1.5f, 0).Painted(Color.Hex("#FFF6E2")),
            // The roof is a pyramid.
            Mesh.Lathe(sides: 4, new(3.6f, 2.9f), new(0, 5.4f)).Rotated(0, 45, 0).Painted(Color.Hex("#FF7A59")),
            Mesh.Block(0.9f, 1.6f, 0.1f, edge: 0.03f).Moved(0, 0.8f, -1.82f).Painted(Color.Hex("#8F5733")),
            Mesh.Block(0.8f, 0.8f, 0.1f, edge: 0.03f).Moved(1.3f, 1.7f, -1.82f).Painted(Color.Hex("#8ED3F5"))),
    ];

    public static Mesh Hill { get; } =
        Mesh.Lathe(sides: 14, new(24, 0), new(16, 7), new(8, 10.5f), new(0, 11.5f)).Painted(Color.Hex("#8ACD62"));

    /// <summary>A street lamp on the left side, which leans over the road.</summary>
    public static Mesh Lamp { get; } = Mesh.Join(
        // The lamp post is a tube that bends towards the road.
        Mesh.Sweep(
            outline: Mesh.Arc(Vector2.Zero, radius: 0.14f, from: 0, to: 360, steps: 6),
            new(0, 0, 0), new(0, 5, 0), new(0.5f, 6.2f, 0), new(2, 6.6f, 0)).Painted(Color.Hex("#6B7AA6")),
        Ball(0.9f, 2.2f, 6.4f, 0, "#FFE27A"));

    public static Mesh Cloud { get; } = Mesh.Join(
        Ball(10, 0, 0, 0, "#FFFFFF"),
        Ball(7, 7, -1, 0, "#FFFFFF"),
        Ball(7.5f, -7, -0.8f, 0, "#FFFFFF"),
        Ball(5, 12, -1.8f, 0, "#FFFFFF"));

    /// <summary>A car seen from behind.</summary>
    public static Art Car(string color) => Art.Svg(100, 100, $"""
        <path fill="#39425E" d="M10 66H28V94H10ZM72 66H90V94H72Z"/>
        <path fill="{color}" d="M28 10H72Q78 10 80 18L86 44Q94 48 94 56V78Q94 84 88 84H12Q6 84 6 78V56Q6 48 14 44L20 18Q22 10 28 10Z"/>
        <path fill="#BFE8FF" d="M31 18H69L75 43H25Z"/>
        <path fill="#FFF" opacity="0.35" d="M14 50H86V54H14Z"/>
        <path fill="#D9213F" d="M13 60H29V71H13ZM71 60H87V71H71Z"/>
        """);

    /// <summary>Creates a strip along the whole tile.</summary>
    /// <param name="left">Horizontal position of the strip's left edge. The middle of the road is 0.</param>
    static Mesh Strip(float left, float right, float height, string color)
    {
        const int pieces = 5;
        const float pieceLength = Road.TileLength / pieces;
        var middle = (left + right) / 2;
        var path = Enumerable.Range(0, pieces + 1).Select(i => new Vector3(middle, height, i * pieceLength - Road.TileLength / 2));
        return Mesh.Ribbon(right - left, [.. path]).Painted(Color.Hex(color));
    }

    /// <summary>Creates one of the white marks between the five lanes. There are four lines of four marks.</summary>
    static Mesh LaneMark(int i)
    {
        const float leftmostLineX = -1.5f * Road.LaneWidth; // The middle of the road is 0.
        var line = i / 4;
        var numberInLine = i % 4;
        var x = leftmostLineX + line * Road.LaneWidth;
        var z = numberInLine * 10 - 15;
        return Mesh.Plane.Scaled(0.24f, 1, 5).Moved(x, 0.03f, z).Painted(Color.White);
    }

    // The remainders in the next two methods only make the objects look random.

    /// <summary>Creates a patch of darker grass. There is a row of them on each side, and the left row is farther from the road.</summary>
    static Mesh GrassPatch(int i)
    {
        var x = i % 2 == 0 ? 18 : -35;
        var z = i * 23 % 34 - 17;
        return Mesh.Disc.Scaled(5 + i % 4 * 2, 1, 3 + i % 3 * 2).Moved(x, 0.02f, z).Painted(Color.Hex("#8CCE5E"));
    }

    static Mesh Flower(int i)
    {
        var x = OnAlternateSides(i, 12.4f + i * 13 % 16);
        var z = i * 7.3f % 38 - 19;
        var color = (i % 3) switch
        {
            0 => "#FFFFFF",
            1 => "#FFD23F",
            _ => "#FF8FB8",
        };
        return Ball(0.5f, x, 0.3f, z, color);
    }

    /// <summary>Returns x or -x alternately, so that objects stand on both sides of the road.</summary>
    static float OnAlternateSides(int i, float x) => i % 2 == 0 ? x : -x;

    static Mesh Trunk(float height) => Mesh.Lathe(sides: 6, new(0.36f, 0), new(0.28f, height)).Painted(Color.Hex("#9A6238"));

    /// <summary>Creates one of the cones of which a fir tree consists.</summary>
    static Mesh FirTier(float width, float bottom) =>
        Mesh.Lathe(sides: 9, new(width / 2, bottom), new(0, bottom + 2.2f)).Painted(Color.Hex("#35A06B"));

    static Mesh Ball(float size, float x, float y, float z, string color) =>
        Mesh.LowPolySphere.Scaled(size).Moved(x, y, z).Painted(Color.Hex(color));
}

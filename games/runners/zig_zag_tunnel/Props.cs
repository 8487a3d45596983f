namespace Whale.Runners.ZigZagTunnel;

/// <summary>Textures and meshes of the garden.</summary>
static class Props
{
    /// <summary>A flat disc for the flowers. It has only seven corners, because there are many flowers.</summary>
    static readonly Mesh Disc = Mesh.Lathe(sides: 7, new(0.5f, 0), new(0, 0));

    public static Art Tiles { get; } = Art.Svg(100, 100, """
        <rect width="100" height="100" fill="#FFE9BD"/>
        <path fill="#FBDDA3" d="M0 0H50V50H0ZM50 50H100V100H50Z"/>
        """);

    public static Mesh Bush { get; } = Mesh.LowPolySphere.Scaled(1, 0.9f, 1);

    /// <summary>A tree with three red apples.</summary>
    public static Mesh Tree { get; } = Mesh.Join(
        Mesh.Lathe(sides: 6, new(0.16f, 0), new(0.12f, 0.7f)).Painted(Color.Hex("#8F5733")),
        Ball(1.3f, 0, 1.2f, 0, "#57BF6B"),
        Ball(0.8f, 0.3f, 1.75f, 0.1f, "#6FD07F"),
        Ball(0.22f, 0.4f, 1.2f, -0.5f, "#FF6B6B"),
        Ball(0.22f, -0.35f, 1.5f, -0.42f, "#FF6B6B"),
        Ball(0.22f, -0.1f, 0.95f, -0.58f, "#FF6B6B"));

    public static Mesh[] Flowers { get; } =
    [
        FlowerBed("#FF9DC4"),
        FlowerBed("#FFFFFF"),
        FlowerBed("#FFD23F"),
        FlowerBed("#B79CFF"),
    ];

    /// <summary>A drop of water with its tip at the top.</summary>
    public static Mesh Drop { get; } =
        Mesh.Lathe(sides: 14, [.. Mesh.Arc(Vector2.Zero, radius: 0.3f, from: -90, to: 30, steps: 7), new(0, 0.62f)])
            .Painted(Color.Hex("#3FA9FF"));

    /// <summary>Creates five flowers of the same colour, arranged in a spiral.</summary>
    static Mesh FlowerBed(string color)
    {
        const float goldenAngle = 137; // spreads the flowers evenly, like the seeds of a sunflower
        var flowers = Enumerable.Range(0, 5).Select(i => Flower(Angles.Direction(i * goldenAngle) * 0.22f * i, color));
        return Mesh.Join([.. flowers]);
    }

    static Mesh Flower(Vector2 position, string color) => Mesh.Join(
        Disc.Scaled(0.34f).Moved(position.X, 0.12f, position.Y).Painted(Color.Hex(color)),
        Disc.Scaled(0.13f).Moved(position.X, 0.14f, position.Y).Painted(Color.Hex("#FFB52E")));

    static Mesh Ball(float size, float x, float y, float z, string color) =>
        Mesh.LowPolySphere.Scaled(size).Moved(x, y, z).Painted(Color.Hex(color));
}

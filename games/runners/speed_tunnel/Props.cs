using SkiaSharp;

namespace Whale.Runners.SpeedTunnel;

/// <summary>What the game's world is built of.</summary>
static class Props
{
    static readonly Color Blue = Color.Hex("#2B8CF0");
    static readonly Color Pale = Color.Hex("#BFE4FF");

    public static Art Star { get; } = Art.Icon("star");

    public static Surface Polished { get; } = new() { Glow = 0.5f };

    /// <summary>Lights that run along the edges of the tunnel.</summary>
    public static Surface Lights { get; } = new()
    {
        Glow = 1,
        Repeat = new(1, Tunnel.Length / 6),
        Art = Art.Draw(4, 8, static canvas =>
        {
            using var paint = new SKPaint { Color = SKColors.White };
            canvas.DrawRect(0, 0, 4, 4, paint);
        }),
    };

    public static Mesh Edge { get; } = Mesh.Sweep(
        [new(0.2f, -0.2f), new(0.2f, 0.2f), new(-0.2f, 0.2f), new(-0.2f, -0.2f)], new(0, 0, Tunnel.Near), new(0, 0, Tunnel.Far));

    public static Mesh Whale { get; } = Mesh.Join(
        Mesh.Sphere.Scaled(1.3f, 1.05f, 1.9f).Painted(Blue),
        Mesh.Sphere.Scaled(1.2f, 0.9f, 1.8f).At(0, -0.14f, 0.06f).Painted(Pale),
        Mesh.Lathe(10, new(0.36f, 0), new(0.1f, 0.9f)).Turned(-60, 0, 0).At(0, 0.1f, -0.7f).Painted(Blue),
        Fluke(1), Fluke(-1), Flipper(1), Flipper(-1));

    public static Template Crash { get; } = new("Crash", static node =>
    {
        node.Add(new Shards { Tint = Blue });
        node.DestroyAfter(Shards.Seconds);
    });

    static Mesh Fluke(int side) => Mesh.Bead.Scaled(0.9f, 0.16f, 0.42f).Turned(0, side * 25, side * 18).At(side * 0.4f, 0.62f, -1.5f).Painted(Blue);
    static Mesh Flipper(int side) => Mesh.Bead.Scaled(0.8f, 0.14f, 0.42f).Turned(0, side * 30, side * -20).At(side * 0.8f, -0.25f, 0.1f).Painted(Blue);
}

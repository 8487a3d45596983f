namespace Whale.Runners.SpeedTunnel;

/// <summary>Colours, materials and meshes of the tunnel and the whale.</summary>
static class Props
{
    /// <summary>Distance from the whale at which the fog starts.</summary>
    const float FogStart = 6;

    /// <summary>Distance from the whale at which the fog becomes opaque.</summary>
    const float FogEnd = 10;

    /// <summary>Width of the fog's picture in pixels. It is stretched over the whole length of a wall.</summary>
    const int FogPixels = 256;

    public static readonly Color Blue = Color.Hex("#4AC0F7");
    static readonly Color DarkBlue = Color.Hex("#3DB9F5");
    static readonly Color PaleBlue = Color.Hex("#A8E0FA");

    public static Art Star { get; } = Art.Emoji("star");

    /// <summary>A frame that gets more transparent towards its middle.</summary>
    public static Art Vignette { get; } = Art.Svg(192, 108, """
        <defs><radialGradient id="fade" cx="50%" cy="50%" r="70%">
            <stop offset="55%" stop-color="#FFF" stop-opacity="0"/><stop offset="100%" stop-color="#FFF"/>
        </radialGradient></defs>
        <rect width="192" height="108" fill="url(#fade)"/>
        """);

    /// <summary>The material of the whale. <see cref="vx_UIManager"/> makes it shiny if the child has chosen the higher quality.</summary>
    public static Material Polished { get; } = new() { SelfIllumination = 0.9f };

    /// <summary>The material of the blocks. It is never shiny and has hardly any shading, so that all sides are equally bright.</summary>
    public static Material Matte { get; } = new() { SelfIllumination = 0.8f };

    /// <summary>The face of the obstacles. It looks grumpy, so that nobody wants to touch them.</summary>
    public static Art Face { get; } = Art.Svg(100, 62, """
        <circle cx="26" cy="26" r="16" fill="#FFF"/><circle cx="29" cy="28" r="8" fill="#22385C"/>
        <circle cx="74" cy="26" r="16" fill="#FFF"/><circle cx="71" cy="28" r="8" fill="#22385C"/>
        <path fill="none" stroke="#22385C" stroke-width="8" stroke-linecap="round" d="M40 14L10 5M60 14L90 5M36.8 51.3A14 8 0 0 1 63.2 51.3"/>
        """);

    /// <summary>
    /// Colour of the far end of the tunnel. Objects are as bright as this colour, so that they don't flash when they rush past.
    /// </summary>
    public static readonly Color FogColor = Color.Hex("#9AC1D4");

    /// <summary>Fog that hides the far end of a wall, so that distant stripes don't flash when the camera moves.</summary>
    public static Art Fog { get; } = Art.Pixels(FogPixels, 1, static (x, _) =>
    {
        // The left edge of the picture is at the far end of the wall.
        var z = Tunnel.FarZ - (x + 0.5f) * Tunnel.Length / FogPixels;
        var distance = z; // the whale stays at 0
        var opacity = Math.Clamp((distance - FogStart) / (FogEnd - FogStart), 0, 1);
        return FogColor.WithAlpha(opacity);
    }, isSmooth: true);

    /// <summary>
    /// Colour of the tunnel's edges. It is as bright as the lights on the edges, so that the lights don't flash when they rush past.
    /// </summary>
    public static readonly Color Mint = Color.Hex("#52CFC4");

    /// <summary>
    /// The material of the tunnel's edges. Its pattern looks like lights that move along the edges, 6 units apart.
    /// </summary>
    public static Material Lights { get; } = new()
    {
        SelfIllumination = 1,
        Repeat = new(1, Tunnel.Length / 6),
        Art = Art.Svg(4, 8, """<rect width="4" height="4" fill="#FFB02E"/>"""),
    };

    /// <summary>A square beam along the whole tunnel.</summary>
    public static Mesh Edge { get; } = Mesh.Sweep(
        [new(0.2f, -0.2f), new(0.2f, 0.2f), new(-0.2f, 0.2f), new(-0.2f, -0.2f)],
        new(0, 0, Tunnel.NearZ), new(0, 0, Tunnel.FarZ));

    // ---- The whale. Its tail is separate, because it moves. ----

    public static Mesh Whale { get; } = Mesh.Join(
        Mesh.Sphere.Scaled(1.5f, 1.2f, 1.9f).Painted(static position => position.Y < -0.2f ? PaleBlue : Blue),
        Mesh.LowPolySphere.Scaled(0.3f).Moved(0.62f, 0.12f, 0.45f).Painted(Theme.Ink),
        Mesh.LowPolySphere.Scaled(0.3f).Moved(-0.62f, 0.12f, 0.45f).Painted(Theme.Ink),
        Flipper(side: 1),
        Flipper(side: -1));

    public static Mesh Tail { get; } = Mesh.Join(
        Mesh.Lathe(sides: 12, new(0.42f, -0.2f), new(0.3f, 0.3f), new(0.16f, 0.8f), new(0.14f, 1))
            .Rotated(-50, 0, 0)
            .Painted(Blue),
        Fluke(side: 1),
        Fluke(side: -1));

    /// <param name="side">-1 for the left half of the tail fin, or 1 for the right one.</param>
    static Mesh Fluke(int side) =>
        Mesh.Sphere.Scaled(0.95f, 0.5f, 0.2f).Rotated(-20, 0, side * 28).Moved(side * 0.42f, 0.86f, -0.8f).Painted(Blue);

    /// <param name="side">-1 for the left flipper, or 1 for the right one.</param>
    static Mesh Flipper(int side) =>
        Mesh.Sphere.Scaled(0.9f, 0.16f, 0.5f).Rotated(0, side * 30, side * -25).Moved(side * 0.95f, -0.3f, 0.1f).Painted(DarkBlue);
}

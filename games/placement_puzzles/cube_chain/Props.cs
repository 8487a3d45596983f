namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>Shapes and pictures of the garden and of the caterpillar, which is a chain of cubes with a face at one end.</summary>
static class Props
{
    public static readonly Mesh Cube = Mesh.Block(0.92f, 0.92f, 0.92f, edge: 0.12f);

    /// <summary>A patch of grass on which a cube can stand. Seen from the camera, the patch lies behind the cube.</summary>
    public static readonly Mesh GrassPatch = Mesh.Block(0.92f, 0.92f, 0.1f, edge: 0.04f).Moved(0, 0, 0.56f);

    public static readonly Mesh Ground = Mesh.Block(80, 60, 0.1f, edge: 0.01f).Moved(0, 0, 0.66f);

    /// <summary>A crate of three boards with gaps between them.</summary>
    public static readonly Mesh Crate = Mesh.Join([Board(-0.3f), Board(0), Board(0.3f)]);

    public static readonly Color GroundColor = Color.Hex("#6DBB4E");
    public static readonly Color GrassPatchColor = Color.Hex("#A9DE7F");

    // Crates and thorns are dark, because to colour-blind children a lighter brown or red looks like the grass.
    public static readonly Color CrateColor = Color.Hex("#AC7339");
    public static readonly Color ThornColor = Color.Hex("#A8123A");

    /// <summary>A spiked ball: eight spikes around its edge, and one towards the camera.</summary>
    public static readonly Mesh Thorn = Mesh.Join(
    [
        Mesh.Sphere.Scaled(0.55f),
        Spike(0), Spike(90), Spike(180), Spike(270), Spike(45), Spike(135), Spike(225), Spike(315),
        Spike(0, pitch: -90),
    ]);

    public static readonly Material Polished = new() { Shine = 0.5f, SelfIllumination = 0.25f };
    public static readonly Material Bright = new() { SelfIllumination = 0.7f };

    /// <summary>
    /// Colours of the cubes, in this order. Green, yellow and light red are missing, because the garden looks like them to colour-blind
    /// children.
    /// </summary>
    static readonly Color[] Rainbow = [Color.Hex("#D02840"), Color.Hex("#C85A00"), Theme.Blue, Theme.Purple, Theme.Pink];

    public static Color ColorOf(int cube) => Rainbow[cube % Rainbow.Length];

    static Mesh Board(float y) => Mesh.Block(0.9f, 0.27f, 0.9f, edge: 0.05f).Moved(0, y, 0);

    /// <summary>Creates a spike of the spiked ball. Without rotation, it is at the top and points up.</summary>
    static Mesh Spike(float angle, float pitch = 0)
    {
        var topSpike = Mesh.Cone.Scaled(0.2f, 0.3f, 0.2f).Moved(0, 0.36f, 0);
        return topSpike.Rotated(pitch, 0, angle);
    }

    /// <summary>The caterpillar's feelers. They stand on the cube with the <see cref="Face"/>.</summary>
    public static readonly Art Feelers = Art.Svg(100, 50, """
        <path fill="none" stroke="#22385C" stroke-width="7" stroke-linecap="round" d="M36 50Q34 24 18 16M64 50Q66 24 82 16"/>
        <circle cx="16" cy="14" r="10" fill="#FF5A4E"/><circle cx="84" cy="14" r="10" fill="#FF5A4E"/>
        """);

    public static readonly Art Face = Art.Svg(100, 100, """
        <ellipse cx="30" cy="42" rx="13" ry="16" fill="#FFF"/><ellipse cx="70" cy="42" rx="13" ry="16" fill="#FFF"/>
        <circle cx="32" cy="45" r="8" fill="#22385C"/><circle cx="68" cy="45" r="8" fill="#22385C"/>
        <path fill="none" stroke="#22385C" stroke-width="7" stroke-linecap="round" d="M32 70Q50 86 68 70"/>
        """);
}

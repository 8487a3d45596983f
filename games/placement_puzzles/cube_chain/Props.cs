namespace Whale.PlacementPuzzles.CubeChain;

static class Props
{
    public static readonly Mesh Cube = Mesh.Block(0.92f, 0.92f, 0.92f, 0.12f);

    /// <summary>A hollow in the tray, in which a cube can stand.</summary>
    public static readonly Mesh Hollow = Mesh.Block(0.86f, 0.86f, 0.1f, 0.04f).At(0, 0, 0.56f);

    /// <summary>A ball with spikes to all sides.</summary>
    public static readonly Mesh Thorn = Mesh.Join(
    [
        Mesh.Sphere.Scaled(0.55f),
        .. from turn in (Vector3[])[new(0, 0, 0), new(0, 0, 90), new(0, 0, 180), new(0, 0, 270), new(0, 0, 45), new(0, 0, 135), new(0, 0, 225), new(0, 0, 315), new(-90, 0, 0)]
           select Mesh.Cone.Scaled(0.2f, 0.3f, 0.2f).At(0, 0.36f, 0).Turned(turn.X, turn.Y, turn.Z),
    ]);

    public static readonly Surface Polished = new() { Shine = 0.5f, Glow = 0.25f }, Bright = new() { Glow = 0.7f };

    /// <summary>The chain runs through the rainbow.</summary>
    static readonly Color[] Rainbow = [Theme.Coral, Theme.Amber, Theme.Yellow, Theme.Green, Theme.Teal, Theme.Blue, Theme.Purple, Theme.Pink];

    public static Color ColorOf(int cube) => Rainbow[cube % Rainbow.Length];

    public static readonly Art Face = Art.Svg(100, 100, """
        <ellipse cx="30" cy="42" rx="13" ry="16" fill="#FFF"/><ellipse cx="70" cy="42" rx="13" ry="16" fill="#FFF"/>
        <circle cx="32" cy="45" r="8" fill="#22385C"/><circle cx="68" cy="45" r="8" fill="#22385C"/>
        <path fill="none" stroke="#22385C" stroke-width="7" stroke-linecap="round" d="M32 70Q50 86 68 70"/>
        """);
}

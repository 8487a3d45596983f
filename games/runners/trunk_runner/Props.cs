namespace Whale.Runners.TrunkRunner;

/// <summary>Meshes of the trunk and the valley.</summary>
static class Props
{
    /// <summary>Length of <see cref="River"/>, which is repeated endlessly.</summary>
    public const float RiverLength = 40;

    /// <summary>Number of points that define the river's course.</summary>
    const int RiverPoints = 21;

    /// <summary>Number of ribs around the tree trunk.</summary>
    const int Ribs = 12;

    public static readonly Color Bark = Color.Hex("#B9794A");
    public static readonly Color DarkBark = Color.Hex("#8F5733");
    static readonly Color Heartwood = Color.Hex("#F3CB8C");

    // ---- The trunk ----

    /// <summary>A piece of the tree trunk, with ribs that make its rotation visible.</summary>
    public static Mesh Piece { get; } = Mesh.Join(
        Mesh.Lathe(Ribs, new(0, -0.5f), new(Trunk.Radius, -0.5f)).Painted(Heartwood),
        Mesh.Lathe(Ribs, new(Trunk.Radius, -0.5f), new(Trunk.Radius, 0.5f)).Painted(RibColor),
        Mesh.Lathe(Ribs, new(Trunk.Radius, 0.5f), new(0, 0.5f)).Painted(Heartwood)).Rotated(0, 0, 90);

    /// <summary>The stem of a branch. It carries the <see cref="Blossoms"/> or the <see cref="Leaves"/>.</summary>
    public static Mesh BranchStem { get; } = Mesh.Lathe(sides: 8, new(0.17f, -0.1f), new(0.11f, 1)).Painted(DarkBark);

    public static Mesh Blossoms { get; } = Mesh.Join(
        Ball(0.62f, 0, 0, 0, "#FF6FA5"),
        Ball(0.44f, 0.24f, 0.16f, -0.08f, "#FF9DC4"),
        Ball(0.44f, -0.22f, 0.14f, 0.12f, "#FF9DC4"),
        Ball(0.4f, 0.04f, 0.3f, -0.12f, "#FFC9DF"));

    public static Mesh Leaves { get; } = Mesh.Join(
        Ball(0.4f, 0, 0, 0, "#3E9B57"),
        Ball(0.3f, 0.14f, 0.1f, -0.05f, "#4FB866"));

    // ---- The valley ----

    /// <summary>A part of the river: its banks, the water, and a light stripe in the water.</summary>
    public static Mesh River { get; } = Mesh.Join(
        Mesh.Ribbon(width: 7.4f, RiverCourse(height: 0)).Painted(Color.Hex("#FBE7B4")),
        Mesh.Ribbon(width: 5.6f, RiverCourse(height: 0.03f)).Painted(Color.Hex("#6CC9F2")),
        Mesh.Ribbon(width: 1.2f, RiverCourse(height: 0.06f)).Moved(0, 0, 0.9f).Painted(Color.Hex("#A5E0FA")));

    public static Mesh Hill { get; } = Mesh.Lathe(sides: 12, new(5, 0), new(3, 0.65f), new(0, 0.95f));

    /// <summary>The lower part of a tree. <see cref="RoundTreeLeaves"/> or <see cref="FirLeaves"/> are above it.</summary>
    public static Mesh TreeTrunk { get; } = Mesh.Lathe(sides: 6, new(0.24f, 0), new(0.2f, 1.2f)).Painted(DarkBark);

    public static Mesh RoundTreeLeaves { get; } = Mesh.Join(
        Mesh.LowPolySphere.Scaled(2.2f, 2, 2.2f).Moved(0, 2, 0),
        Mesh.LowPolySphere.Scaled(1.4f).Moved(0.5f, 2.9f, 0.1f));

    public static Mesh FirLeaves { get; } = Mesh.Join(
        FirBranches(width: 2.2f, bottom: 0.8f),
        FirBranches(width: 1.8f, bottom: 1.7f),
        FirBranches(width: 1.3f, bottom: 2.6f));

    public static Mesh House { get; } = Mesh.Join(
        Mesh.Block(2, 1.6f, 1.7f, edge: 0.08f).Moved(0, 0.8f, 0).Painted(Color.Hex("#FFF6E2")),
        Mesh.Lathe(sides: 4, new(1.75f, 1.5f), new(0, 2.9f)).Rotated(0, 45, 0).Painted(Color.Hex("#FF7A59")),
        Mesh.Block(0.5f, 0.9f, 0.1f, edge: 0.03f).Moved(0, 0.45f, -0.86f).Painted(Color.Hex("#8F5733")));

    /// <summary>
    /// Icon that shows in which direction a tap rolls the trunk. The arrow begins behind the trunk, and goes below it and up in front.
    /// </summary>
    public static Art Roll { get; } = Art.Svg(100, 100, $"""
        {Arrow("M50 90C72 90 78 72 78 52C78 42 76 35 72 29")}
        <rect x="2" y="30" width="96" height="42" rx="14" fill="#8F5733"/>
        <rect x="2" y="30" width="96" height="34" rx="14" fill="#C98A58"/>
        <path d="M10 42H64M22 54H84" stroke="#8F5733" stroke-width="4" stroke-linecap="round"/>
        {Arrow("M50 90C30 90 24 72 24 52C24 36 32 23 54 23M43 10L58 23L43 37")}
        """);

    /// <summary>Returns the z coordinate of the river's middle.</summary>
    public static float RiverAt(float x) => 9 + 3 * MathF.Sin(x / RiverLength * MathF.Tau);

    static Vector3[] RiverCourse(float height)
    {
        var points = new Vector3[RiverPoints];
        for (var i = 0; i < points.Length; i++)
        {
            var x = i * RiverLength / (RiverPoints - 1);
            points[i] = new(x, height, RiverAt(x));
        }
        return points;
    }

    /// <summary>Returns the SVG code of a white arrow with a dark outline.</summary>
    static string Arrow(string path)
    {
        return Stroke("#23395D", width: 19) + Stroke("#FFF", width: 11);

        string Stroke(string color, int width) =>
            $"""<path d="{path}" fill="none" stroke="{color}" stroke-width="{width}" stroke-linecap="round" stroke-linejoin="round"/>""";
    }

    /// <summary>Returns the colour of the tree trunk at a position. Its ribs are light and dark alternately.</summary>
    static Color RibColor(Vector3 position)
    {
        // Each vertex is in the middle of a rib. Rounding removes the errors of the angle.
        var rotations = MathF.Atan2(position.Z, position.X) / MathF.Tau;
        var rib = MathF.Round(rotations * Ribs);
        return rib % 2 == 0 ? Bark : DarkBark;
    }

    static Mesh Ball(float size, float x, float y, float z, string color) =>
        Mesh.LowPolySphere.Scaled(size).Moved(x, y, z).Painted(Color.Hex(color));

    static Mesh FirBranches(float width, float bottom) => Mesh.Lathe(sides: 9, new(width / 2, bottom), new(0, bottom + 1.3f));
}

namespace Whale.Runners.BridgeRunner;

/// <summary>Meshes of the bridge and the sea.</summary>
static class Props
{
    static readonly Color Sand = Color.Hex("#FFE3A3");

    public static Mesh Plank { get; } = CreatePlank(dark: "#E9B872", light: "#F3CB8C", beam: "#FF8F6B");
    public static Mesh IcePlank { get; } = CreatePlank(dark: "#BFDDF5", light: "#E4F3FF", beam: "#7FA8EE");

    // ---- The sea under the bridge ----

    /// <summary>A flat ellipse of foam on the water.</summary>
    public static Mesh Wave { get; } = Mesh.Lathe(sides: 8, new(0.5f, 0), new(0, 0)).Scaled(2.6f, 1, 0.5f);

    public static Mesh Island { get; } = Mesh.Join(
        Mesh.Lathe(sides: 16, new(4.2f, -0.2f), new(3, 0.5f), new(0, 0.8f)).Painted(Sand),
        Mesh.Lathe(sides: 12, new(2.5f, 0.5f), new(1.7f, 1.3f), new(0, 1.6f)).Painted(Color.Hex("#6CCB5F")),
        Tree(0.4f, 0.3f, size: 1),
        Tree(-1.1f, -0.5f, size: 0.75f));

    public static Mesh Iceberg { get; } = Mesh.Join(
        Mesh.Lathe(sides: 9, new(4, -0.2f), new(3.2f, 0.7f), new(0, 1)).Painted(Color.Hex("#EAF6FF")),
        Mesh.Lathe(sides: 7, new(2, 0.6f), new(1.2f, 2.4f), new(0, 3.4f)).Moved(0.5f, 0, 0).Painted(Color.Hex("#CFE6FA")));

    public static Mesh Boat { get; } = Mesh.Join(
        // The rim of the hull is listed twice, so that it becomes a sharp edge.
        Mesh.Lathe(sides: 10, new(0.5f, -0.3f), new(1.1f, 0.6f), new(1.1f, 0.6f), new(0, 0.6f))
            .Scaled(1.8f, 1, 0.9f).Painted(Color.Hex("#FF6B6B")),
        Mesh.Cone.Scaled(1.8f, 2.6f, 0.3f).Moved(0, 2.2f, 0).Painted(Color.White));

    static Mesh Tree(float x, float z, float size)
    {
        var trunk = Mesh.Cylinder.Scaled(0.3f, 1.4f, 0.3f).Moved(0, 0.7f, 0).Painted(Color.Hex("#A8703F"));
        var leaves = Mesh.Sphere.Scaled(1.8f, 1.7f, 1.8f).Moved(0, 2, 0).Painted(Color.Hex("#3FAE5A"));
        return Mesh.Join(trunk, leaves).Scaled(size).Moved(x, 1.2f, z);
    }

    /// <summary>Creates a plank of the bridge, which consists of several boards across two beams.</summary>
    static Mesh CreatePlank(string dark, string light, string beam)
    {
        const int boardCount = 4;
        const float boardDepth = Bridge.PlankLength / boardCount;
        var boards = Enumerable.Range(0, boardCount).Select(Board);
        var rightBeam = Mesh.Block(0.35f, 0.4f, Bridge.PlankLength - 0.1f, edge: 0.12f)
            .Moved(Bridge.Width / 2 - 0.3f, -0.6f, 0).Painted(Color.Hex(beam));
        var leftBeam = rightBeam.Scaled(-1, 1, 1);
        return Mesh.Join([.. boards, rightBeam, leftBeam]);

        Mesh Board(int number)
        {
            var color = number % 2 == 0 ? dark : light;
            return Mesh.Block(Bridge.Width, 0.5f, boardDepth - 0.06f, edge: 0.12f)
                .Moved(0, -0.25f, (number - (boardCount - 1) / 2f) * boardDepth).Painted(Color.Hex(color));
        }
    }
}

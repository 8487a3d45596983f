namespace Whale.Runners.ColourBall;

/// <summary>Colours, materials and meshes of the track and the sea.</summary>
static class Props
{
    /// <summary>Height of the track's surface.</summary>
    public const float Ground = 0.2f;

    /// <summary>Height at which the gates are placed.</summary>
    public const float GateY = 0.5f;

    /// <summary>Distance between two of the <see cref="JsTrackGenerator.lanePositions"/>.</summary>
    const float LaneWidth = 3;

    /// <summary>Half of the width of the three lanes, without the curbs.</summary>
    const float HalfTrackWidth = 4.5f;

    const float TileLength = 5;

    static readonly Color Sand = Color.Hex("#FFE3A3");
    static readonly Color Wood = Color.Hex("#B9794A");
    static readonly Color Leaf = Color.Hex("#5CCB5F");
    static readonly Color Red = Color.Hex("#FF5A5F");

    // ---- The track ----

    public static Material TrackMaterial { get; } = new() { SelfIllumination = 0.8f };

    public static Mesh Track { get; } = Mesh.Join([.. Tiles()]);

    /// <summary>A gate: a strip across the track, and above it an arch so large that the camera passes through.</summary>
    public static Mesh Gate { get; } = Mesh.Join(
        Mesh.Sweep(Mesh.Arc(Vector2.Zero, radius: 0.35f, from: 0, to: 360, steps: 6), [.. Arch(halfWidth: 5.4f, height: 7.5f)]),
        // The strip lies just above the track.
        Mesh.Plane.Scaled(HalfTrackWidth * 2, 1, 3).Moved(0, Ground + 0.01f - GateY, 0));

    // ---- Balls ----

    public static Material TargetBallMaterial { get; } = new() { Shine = 0.8f };

    /// <summary>The player's ball has white wedges, so that the child can see it roll.</summary>
    public static Material BeachBallMaterial { get; } = new()
    {
        Shine = 0.8f,
        Art = Art.Svg(6, 3, """<path fill="#FFF" d="M0 0H0.6V3H0ZM2 0H2.6V3H2ZM4 0H4.6V3H4Z"/>"""),
    };

    /// <summary>A white ball for the demo. It can be tinted in any colour.</summary>
    public static readonly Art Ball = Art.Svg(100, 100, """<circle cx="50" cy="50" r="50" fill="#FFF"/>""");

    // ---- The sea beside the track ----

    /// <summary>A palm leaf: a double cone that is stretched, flattened and moved, so that it begins at the trunk.</summary>
    static readonly Mesh PalmLeaf = Mesh.Lathe(sides: 4, new(0, -0.5f), new(0.5f, 0), new(0, 0.5f))
        .Scaled(2.6f, 0.25f, 1).Moved(1.15f, 0, 0).Painted(Leaf);

    /// <summary>A flat ellipse of foam on the water.</summary>
    public static Mesh Wave { get; } = Mesh.Lathe(sides: 8, new(0.5f, 0), new(0, 0)).Scaled(2.4f, 1, 0.5f);

    public static Mesh Buoy { get; } = Mesh.Join(
        Mesh.Lathe(sides: 8, new(0.55f, -0.1f), new(0.55f, 0.2f), new(0.3f, 0.5f)).Painted(Red),
        Mesh.Lathe(sides: 8, new(0.3f, 0.5f), new(0.22f, 0.9f)).Painted(Color.White),
        Mesh.Lathe(sides: 8, new(0.22f, 0.9f), new(0.12f, 1.3f)).Painted(Red),
        Mesh.LowPolySphere.Scaled(0.4f).Moved(0, 1.4f, 0).Painted(Theme.Yellow));

    /// <summary>A sandy island with a green hill and a palm tree.</summary>
    public static Mesh Island { get; } = Mesh.Join([
        Mesh.Lathe(sides: 14, new(4, -0.2f), new(2.6f, 0.5f), new(0, 0.9f)).Painted(Sand),
        Mesh.Lathe(sides: 10, new(2, 0.5f), new(1.3f, 1.2f), new(0, 1.5f)).Moved(0.6f, 0, 0.4f).Painted(Leaf),
        Mesh.Lathe(sides: 7, new(0.28f, 0), new(0.18f, 3.6f)).Rotated(0, 0, 12).Moved(-0.8f, 0.6f, -0.6f).Painted(Wood),
        // The leaves grow from the top of the trunk, which leans to the side.
        .. Enumerable.Range(0, 6).Select(i => PalmLeaf.Rotated(0, i * 60, -18).Moved(-1.55f, 4.15f, -0.6f))]);

    public static Mesh Boat { get; } = Mesh.Join(
        // The rim of the hull is listed twice, so that it becomes a sharp edge.
        Mesh.Lathe(sides: 8, new(0.5f, -0.3f), new(1.1f, 0.6f), new(1.1f, 0.6f), new(0, 0.6f)).Scaled(1.7f, 1, 0.8f).Painted(Red),
        Mesh.Lathe(sides: 6, new(0.07f, 0.5f), new(0.07f, 4)).Painted(Wood),
        Sail(mastX: 0.2f, endX: 1.5f, top: 3.8f).Painted(Color.White),
        Sail(mastX: -0.2f, endX: -1, top: 3).Painted(Theme.Yellow));

    /// <summary>Returns the path of an arch, from one foot to the other. Both feet are under water.</summary>
    static IEnumerable<Vector3> Arch(float halfWidth, float height)
    {
        var halfCircle = Mesh.Arc(Vector2.Zero, radius: 1, from: 0, to: 180, steps: 16);
        return
        [
            new(halfWidth, -3, 0),
            .. halfCircle.Select(point => new Vector3(point.X * halfWidth, point.Y * height, 0)),
            new(-halfWidth, -3, 0),
        ];
    }

    /// <summary>Returns the tiles of the three lanes, and the curbs on both sides. Neighbouring pieces have different colours.</summary>
    static IEnumerable<Mesh> Tiles()
    {
        Vector2[] curbOutline = [new(0.35f, -0.6f), new(0.35f, 0), new(0.2f, 0.18f), new(-0.2f, 0.18f), new(-0.35f, 0)];
        for (var row = 0; row * TileLength < JsTrackGenerator.trackSectionLength; row++)
        {
            var z = row * TileLength;
            for (var lane = -1; lane <= 1; lane++)
            {
                var isLight = (row + lane) % 2 == 0;
                var color = Color.Hex(isLight ? "#F3FAFF" : "#DDEFFB");
                yield return Mesh.Plane.Scaled(LaneWidth, 1, TileLength).Moved(lane * LaneWidth, Ground, z + TileLength / 2).Painted(color);
            }

            var curbColor = row % 2 == 0 ? Color.White : Theme.Coral;
            var curb = Mesh.Sweep(curbOutline, new(0, Ground, z), new(0, Ground, z + TileLength)).Painted(curbColor);
            yield return curb.Moved(-HalfTrackWidth - 0.3f, 0, 0);
            yield return curb.Moved(HalfTrackWidth + 0.3f, 0, 0);
        }
    }

    /// <summary>Creates a double-sided triangle.</summary>
    /// <param name="mastX">Horizontal position of the upright edge.</param>
    /// <param name="endX">Horizontal position of the outer corner.</param>
    /// <param name="top">Height of the upper corner.</param>
    static Mesh Sail(float mastX, float endX, float top)
    {
        const float bottom = 0.9f;
        return new(
            [
                Corner(mastX, bottom, normal: 1), Corner(endX, bottom, normal: 1), Corner(mastX, top, normal: 1),
                Corner(mastX, bottom, normal: -1), Corner(endX, bottom, normal: -1), Corner(mastX, top, normal: -1),
            ],
            triangles: [0, 1, 2, 3, 4, 5]);

        static Vertex Corner(float x, float y, float normal) => new(new(x, y, 0), new(0, 0, normal), default, Color.White);
    }
}

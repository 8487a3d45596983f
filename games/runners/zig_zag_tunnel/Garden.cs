namespace Whale.Runners.ZigZagTunnel;

/// <summary>Draws the corridor as a path between rows of bushes, on a meadow with flowers and trees.</summary>
public sealed class Garden : Drawable
{
    /// <summary>Distance from one bush to the next along the path.</summary>
    const float BushSpacing = 0.55f;

    const float BushRadius = 0.42f;

    /// <summary>The meadow is divided into square cells of this size. Each has one plant at most.</summary>
    const float CellSize = 3.4f;

    static readonly Material Path = new() { Art = Props.Tiles, SelfIllumination = 0.85f };
    static readonly Material Meadow = new() { SelfIllumination = 0.85f };
    static readonly Material Shaded = new();

    static readonly Color Grass = Color.Hex("#A5DC74");
    static readonly Color LightGrass = Color.Hex("#B2E383");

    /// <summary>Colours of the bushes. The pink ones are in bloom.</summary>
    static readonly Color[] BushColors =
    [
        Color.Hex("#3FA65A"),
        Color.Hex("#4DB765"),
        Color.Hex("#38994F"),
        Color.Hex("#FF8FB8"),
        Color.Hex("#4DB765"),
        Color.Hex("#3FA65A"),
    ];

    /// <summary>The sections of the path, from the oldest to the newest.</summary>
    readonly Queue<Section> sections = [];

    public required Camera Camera { get; init; }
    public required Corridor Corridor { get; init; }

    /// <summary>Width of the widest section of the path.</summary>
    public float MaxPathWidth { get; set; }

    /// <summary>
    /// Flowers and trees are at least this far from the nearest edge of the path. Even the middle of the path is nearer to an edge, so none
    /// of them stand on the path.
    /// </summary>
    float MinPlantDistance => MathF.Max(2.8f, 0.6f * MaxPathWidth);

    /// <summary>A section of the path, with the bushes on both sides.</summary>
    /// <param name="FarZ">The world's z coordinate at the section's far end.</param>
    sealed record Section(Mesh Floor, (Matrix4x4 Transform, Color Color)[] Bushes, float FarZ);

    public void Clear() => sections.Clear();

    // ---- Building a section ----

    /// <summary>Builds the floor and the bushes of the corridor's newest section.</summary>
    public void AddNewestSection()
    {
        var start = Corridor.Corners[^2];
        var end = Corridor.Corners[^1];
        var floor = new Mesh(
            [FloorVertex(start.Left), FloorVertex(start.Right), FloorVertex(end.Left), FloorVertex(end.Right)],
            triangles: [0, 1, 2, 1, 2, 3]);
        var leftBushes = Bushes(start.Left, end.Left, side: -1);
        var rightBushes = Bushes(start.Right, end.Right, side: 1);
        var farZ = MathF.Max(end.Left.Y, end.Right.Y); // the corridor's y axis is the world's z axis
        sections.Enqueue(new(floor, [.. leftBushes, .. rightBushes], farZ));
    }

    static Vertex FloorVertex(Vector2 position)
    {
        // Align the texture with the path, so that it continues from one section to the next.
        var textureX = Vector2.Dot(position, Corridor.ToRight) / 2;
        var textureY = Vector2.Dot(position, Corridor.ToLeft) / 2;
        return new(new(position.X, 0.02f, position.Y), Vector3.UnitY, new(textureX, textureY), Color.White);
    }

    /// <summary>Returns the bushes along one wall of a section.</summary>
    /// <param name="side">-1 for the bushes on the left of the path, or 1 for those on the right.</param>
    static IEnumerable<(Matrix4x4, Color)> Bushes(Vector2 start, Vector2 end, int side)
    {
        var direction = Vector2.Normalize(end - start);
        var rightOfPath = new Vector2(direction.Y, -direction.X);
        var offsetFromWall = rightOfPath * side * BushRadius;
        var count = (int)MathF.Ceiling(Vector2.Distance(start, end) / BushSpacing);
        for (var i = 0; i < count; i++)
        {
            var position = Vector2.Lerp(start, end, i / (float)count) + offsetFromWall;
            var size = BushRadius * (2 + Dice.Hash(position.X, position.Y) * 0.5f);
            yield return (BushTransform(position, size), BushColors[i % BushColors.Length]);
        }
        // Fill the gap between two rows of bushes on the outside of a bend.
        var cornerPosition = end + new Vector2(side * BushRadius, 0);
        yield return (BushTransform(cornerPosition, BushRadius * 2.4f), BushColors[0]);
    }

    static Matrix4x4 BushTransform(Vector2 position, float size) =>
        Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(position.X, 0.2f, position.Y);

    // ---- Drawing ----

    protected override void Draw(Painter painter)
    {
        var camera = Camera.Node.Position;
        // Removes the sections that the camera has passed.
        while (sections.TryPeek(out var oldest) && oldest.FarZ < camera.Z) sections.Dequeue();

        var meadowTransform = Matrix4x4.CreateScale(80, 1, 80) * Matrix4x4.CreateTranslation(camera.X, 0, camera.Z);
        painter.Draw(Mesh.Plane, Meadow, meadowTransform, Grass);
        foreach (var section in sections) painter.Draw(section.Floor, Path);
        foreach (var section in sections)
        {
            foreach (var (transform, color) in section.Bushes) painter.Draw(Props.Bush, Shaded, transform, color);
        }

        // Only the cells ahead of the camera are visible.
        var cameraColumn = (int)(camera.X / CellSize);
        var cameraRow = (int)(camera.Z / CellSize);
        for (var row = cameraRow; row < cameraRow + 9; row++)
        {
            for (var column = cameraColumn - 5; column <= cameraColumn + 5; column++) DrawCell(painter, column, row);
        }
    }

    /// <summary>
    /// Draws a patch of light grass, and a flower or a tree. What a cell contains depends only on its column and row, so that it looks the
    /// same in each frame.
    /// </summary>
    void DrawCell(Painter painter, int column, int row)
    {
        var randomValue = Dice.Hash(column, row);
        var position = new Vector2(column + randomValue, row + Dice.Hash(row, column)) * CellSize;
        if (randomValue < 0.4f)
        {
            var patchTransform = Matrix4x4.CreateScale(3 + randomValue * 6) * Matrix4x4.CreateTranslation(position.X, 0.01f, position.Y);
            painter.Draw(Mesh.Disc, Meadow, patchTransform, LightGrass);
        }

        var distanceToPath = Corridor.DistanceToWall(position);
        if (distanceToPath < MinPlantDistance) return;
        var plantTransform = Matrix4x4.CreateRotationY(randomValue * 6) * Matrix4x4.CreateTranslation(position.X, 0, position.Y);
        // Trees are larger than flowers, so they need another unit of space.
        var isFlower = distanceToPath < MinPlantDistance + 1 || randomValue < 0.5f;
        // Far from the path, only random values below 0.5 result in flowers. The large factor still leads to all kinds of flowers there.
        var flower = Props.Flowers[(int)(randomValue * 97) % Props.Flowers.Length];
        painter.Draw(isFlower ? flower : Props.Tree, Shaded, plantTransform);
    }
}

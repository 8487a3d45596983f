namespace Whale.Runners.ZigZagTunnel;

/// <summary>Draws the corridor as a path between rows of bushes, on a meadow with flowers and trees.</summary>
public sealed class Garden : Drawable
{
    const float BushStep = 0.55f;
    const float BushRadius = 0.42f;
    const float CellSize = 3.4f;

    /// <summary>Flowers and trees are at least this far from the edges of the path.</summary>
    const float Beside = 2.8f;

    static readonly Material Path = new() { Art = Props.Tiles, SelfIllumination = 0.85f };
    static readonly Material Meadow = new() { SelfIllumination = 0.85f };
    static readonly Material Soft = new();

    static readonly Color Grass = Color.Hex("#A5DC74"), Light = Color.Hex("#B2E383");

    static readonly Color[] Colors =
        [Color.Hex("#3FA65A"), Color.Hex("#4DB765"), Color.Hex("#38994F"), Color.Hex("#FF8FB8"), Color.Hex("#4DB765"), Color.Hex("#3FA65A")];

    readonly Queue<Straight> straights = [];

    public required Camera Camera { get; init; }
    public required Corridor Corridor { get; init; }

    /// <summary>A section of the path, with the bushes on both sides.</summary>
    sealed record Straight(Mesh Floor, (Matrix4x4 Transform, Color Color)[] Bushes, float Top);

    public void Clear() => straights.Clear();

    /// <summary>Builds the floor and the bushes of the corridor's newest section.</summary>
    public void Add()
    {
        var (from, to) = (Corridor.Corners[^2], Corridor.Corners[^1]);
        Vertex[] vertices = [At(from.Left), At(from.Right), At(to.Left), At(to.Right)];
        straights.Enqueue(new(
            new Mesh(vertices, [0, 1, 2, 1, 2, 3]),
            [.. Bushes(from.Left, to.Left, -1), .. Bushes(from.Right, to.Right, 1)],
            MathF.Max(to.Left.Y, to.Right.Y)));

        // Align the texture with the path, so that it continues from one section to the next.
        static Vertex At(Vector2 position) => new(
            new(position.X, 0.02f, position.Y), Vector3.UnitY, new(Vector2.Dot(position, Corridor.ToRight) / 2, Vector2.Dot(position, Corridor.ToLeft) / 2), Color.White);
    }

    /// <param name="side">-1 for the bushes on the left of the path, or 1 for those on the right.</param>
    static IEnumerable<(Matrix4x4, Color)> Bushes(Vector2 from, Vector2 to, int side)
    {
        var direction = Vector2.Normalize(to - from);
        var aside = new Vector2(direction.Y, -direction.X) * side * BushRadius;
        var count = (int)MathF.Ceiling(Vector2.Distance(from, to) / BushStep);
        for (var i = 0; i < count; i++)
        {
            var position = Vector2.Lerp(from, to, i / (float)count) + aside;
            var size = BushRadius * (2 + Dice.Hash(position.X, position.Y) * 0.5f);
            yield return (At(position, size), Colors[i % Colors.Length]);
        }
        // Fill the gap between two rows of bushes on the outside of a bend.
        yield return (At(to + new Vector2(side * BushRadius, 0), BushRadius * 2.4f), Colors[0]);

        static Matrix4x4 At(Vector2 position, float size) => Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(position.X, 0.2f, position.Y);
    }

    protected override void Draw(Painter painter)
    {
        var eye = Camera.Node.Position;
        while (straights.TryPeek(out var oldest) && oldest.Top < eye.Z) straights.Dequeue();
        painter.Draw(Mesh.Plane, Meadow, Matrix4x4.CreateScale(80, 1, 80) * Matrix4x4.CreateTranslation(eye.X, 0, eye.Z), Grass);
        foreach (var straight in straights) painter.Draw(straight.Floor, Path);
        foreach (var straight in straights)
            foreach (var (transform, color) in straight.Bushes) painter.Draw(Props.Bush, Soft, transform, color);
        var (column, row) = ((int)(eye.X / CellSize), (int)(eye.Z / CellSize));
        for (var z = row; z < row + 9; z++)
            for (var x = column - 5; x <= column + 5; x++) DrawCell(painter, x, z);
    }

    void DrawCell(Painter painter, int x, int z)
    {
        var chance = Dice.Hash(x, z);
        var position = new Vector2(x + chance, z + Dice.Hash(z, x)) * CellSize;
        if (chance < 0.4f) painter.Draw(Mesh.Disc, Meadow, Matrix4x4.CreateScale(3 + chance * 6) * Matrix4x4.CreateTranslation(position.X, 0.01f, position.Y), Light);
        var room = Corridor.DistanceToWall(position);
        if (room < Beside) return;
        var at = Matrix4x4.CreateRotationY(chance * 6) * Matrix4x4.CreateTranslation(position.X, 0, position.Y);
        if (room < Beside + 1 || chance < 0.5f) painter.Draw(Props.Flowers[(int)(chance * 97) % Props.Flowers.Length], Soft, at);
        else painter.Draw(Props.Tree, Soft, at);
    }
}

namespace Whale.Jumps.TwoBalls;

static class Props
{
    const int TrunkSides = 12;

    /// <summary>The hub around which the beam of a mill rotates.</summary>
    public static readonly Mesh Hub = Mesh.Join(
        Mesh.Cylinder.Scaled(1.1f, 1.7f, 1.1f).Rotated(90, 0, 0).Painted(Color.White),
        Mesh.Cylinder.Scaled(0.6f, 1.8f, 0.6f).Rotated(90, 0, 0).Painted(Theme.Grey));

    public static readonly Template Coin = new("Coin", node =>
    {
        node.Add(new SphereCollider { Radius = 0.5f, IsTrigger = true });
        node.Add<Coin>();
    });

    static readonly Color Bark = Color.Hex("#A8703F");
    static readonly Color DarkBark = Color.Hex("#8F5733");
    static readonly string[] LeafColors = ["#4FB34A", "#6CCB5F", "#3E9A3A"];

    /// <summary>A section of a tree trunk, with leaves.</summary>
    public static readonly Mesh LeafyTrunk = Mesh.Join([
        Mesh.Lathe(TrunkSides, new(1.5f, -2.6f), new(1.4f, 0), new(1.5f, 2.6f)).Painted(TrunkColor),
        .. Enumerable.Range(0, 5).Select(TrunkLeaf)]);

    public static readonly Mesh Cloud = Mesh.Join(
        Mesh.Sphere.Scaled(2.6f, 1.9f, 1.6f),
        Mesh.Sphere.Scaled(2, 1.3f, 1.4f).Moved(1.5f, -0.25f, 0),
        Mesh.Sphere.Scaled(1.9f, 1.2f, 1.4f).Moved(-1.5f, -0.3f, 0),
        Mesh.Sphere.Scaled(4.6f, 0.8f, 1.2f).Moved(0, -0.5f, 0)).Painted(Color.White);

    public static readonly Mesh[] Balloons =
    [
        Balloon(Theme.Coral, Theme.Yellow),
        Balloon(Theme.Purple, Theme.White),
        Balloon(Theme.Teal, Theme.Amber),
    ];

    /// <summary>Returns a branch with leaves. The tip of the branch points to the left.</summary>
    public static Mesh Branch(float length, float thickness)
    {
        var tipX = -length / 2;
        var radius = thickness / 2;
        // The lathe makes an upright piece of wood, from the tip at its bottom to the root at its top. It is then laid on its side.
        var wood = Mesh.Lathe(sides: 8, new(radius, tipX + 0.2f), new(radius, length / 2)).Rotated(0, 0, -90).Painted(Bark);
        var tip = Mesh.Sphere.Scaled(0.4f, thickness, thickness).Moved(tipX + 0.2f, 0, 0).Painted(Bark);

        const float leafDistance = 1.7f;
        var leaves = new Mesh[(int)(length / leafDistance)];
        for (var i = 0; i < leaves.Length; i++)
        {
            var size = 0.8f + i % 3 * 0.25f;
            var x = 1.1f + i * leafDistance + tipX;
            var y = i % 2 * 0.35f + 0.1f;
            leaves[i] = Leaf(size, x, y, 0.6f, i);
        }
        return Mesh.Join([wood, tip, .. leaves]);
    }

    static Mesh TrunkLeaf(int number)
    {
        // The sizes vary irregularly.
        var sizeVariation = number * 2 % 3;
        var size = 1.1f + sizeVariation * 0.4f;
        // All leaves are on the left side of the trunk, which faces the middle of the screen. For the trees on the left, the trunk is
        // mirrored.
        var x = number % 2 - 1.5f;
        var y = number * 1.05f - 2.1f;
        return Leaf(size, x, y, z: -1, number);
    }

    /// <param name="number">Leaves with consecutive numbers have different colours.</param>
    static Mesh Leaf(float size, float x, float y, float z, int number)
    {
        var color = Color.Hex(LeafColors[number % LeafColors.Length]);
        return Mesh.Sphere.Scaled(size, size * 0.8f, size * 0.7f).Moved(x, y, z).Painted(color);
    }

    /// <summary>Returns the colour of a vertex of the trunk. The edges between the trunk's sides are alternately light and dark.</summary>
    static Color TrunkColor(Vector3 vertex) => EdgeOf(vertex, TrunkSides) % 2 == 0 ? Bark : DarkBark;

    /// <summary>Returns a hot-air balloon with its basket.</summary>
    static Mesh Balloon(Color firstColor, Color secondColor)
    {
        const int sides = 16;
        var envelope = Mesh.Lathe(sides, new(0.4f, -1.5f), new(1.1f, -0.5f), new(1.3f, 0.4f), new(0.9f, 1.2f), new(0, 1.5f));
        var basket = Mesh.Block(0.6f, 0.5f, 0.6f).Moved(0, -2.1f, 0).Painted(Color.Hex("#B9794A"));
        return Mesh.Join(Striped(envelope, sides, firstColor, secondColor), basket);
    }

    /// <summary>
    /// Paints vertical stripes on a mesh that was made with <see cref="Mesh.Lathe"/>. Each stripe is one side wide. The side between two
    /// stripes blends their colours.
    /// </summary>
    public static Mesh Striped(Mesh mesh, int sides, Color firstColor, Color secondColor)
    {
        return mesh.Painted(StripeColor);

        Color StripeColor(Vector3 vertex) => EdgeOf(vertex, sides) % 4 < 2 ? firstColor : secondColor;
    }

    /// <summary>Returns the number of the vertical edge on which a vertex lies. A lathe puts all of them on such edges.</summary>
    static int EdgeOf(Vector3 vertex, int sides)
    {
        var turns = MathF.Atan2(vertex.Z, vertex.X) / MathF.Tau; // from -0.5 to 0.5
        return (int)MathF.Round((turns + 0.5f) * sides);
    }
}

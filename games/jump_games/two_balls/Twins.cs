namespace Whale.Jumps.TwoBalls;

/// <summary>The pairs of balls that the child can choose from. A rod holds each pair together.</summary>
public static class Twins
{
    /// <summary>Distance from the middle of the rod to the centre of a ball.</summary>
    public const float Reach = 0.85f;

    public const float BallWidth = 1.1f;

    /// <summary>Scale of the model. It equals half the width of a pair of balls, because the model is two units wide.</summary>
    public const float Zoom = Reach + BallWidth / 2;

    static readonly Material Polished = new() { Shine = 0.7f };

    static readonly (string Name, int Price, string Color, string Rod, Func<Mesh> Ball)[] Kinds =
    [
        ("Cherries", 0, "#FF3B5C", "#5CB04A", () => Round("#FF3B5C")),
        ("Ladybirds", 30, "#FF7A2E", "#33264D", () => Mesh.Join([Round("#FF7A2E"), .. Dots("#33264D", 0.26f)])),
        ("Melons", 60, "#4FB34A", "#E8F7B0", () => Striped("#3E9A3A", "#9BDB6B")),
        ("Footballs", 100, "#FFFFFF", "#4D96FF", () => Mesh.Join([Round("#FFFFFF"), .. Dots("#22385C", 0.34f)])),
        ("Candies", 150, "#FF70A5", "#FFFFFF", () => Striped("#FF5D98", "#FFE1EC")),
        ("Monsters", 200, "#9B6DFF", "#2EC4B6", () => Mesh.Join([Round("#9B6DFF"), .. Horns("#FFD23F")])),
    ];

    public static IReadOnlyList<Character> All { get; } =
        [.. Kinds.Select(kind => new Character(kind.Name, kind.Price, Look(kind.Name, Color.Hex(kind.Rod), kind.Ball)))];

    /// <summary>Returns the colour of the balls' trails, and of the fragments when the rod breaks.</summary>
    public static Color MainColor(int index) => Color.Hex(Kinds[index].Color);

    static Template Look(string name, Color rod, Func<Mesh> ball)
    {
        Mesh? shape = null;
        var link = Mesh.Cylinder.Scaled(0.26f, Reach * 2, 0.26f).Rotated(0, 0, 90).Scaled(1 / Zoom).Painted(rod);
        return new(name, node =>
        {
            shape ??= Mesh.Join([ball(), .. Eyes()]).Scaled(BallWidth / Zoom);
            node.AddChild("Rod").Add(new Model { Mesh = link }).Node.LocalPosition = Vector3.UnitY;
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                node.AddChild("Ball").Add(new Model { Mesh = shape, Material = Polished }).Node.LocalPosition = new(side * Reach / Zoom, 1, 0);
        });
    }

    // ---- Balls, one unit wide, with their faces to the front ----

    static Mesh Round(string color) => Mesh.Sphere.Painted(Color.Hex(color));

    static Mesh Striped(string first, string other) => Mesh.Lathe(24, Mesh.Arc(default, 0.5f, -90, 90, 10))
        .Painted(position => Color.Hex((int)MathF.Round(MathF.Atan2(position.Z, position.X) * 12 / MathF.PI) % 4 < 2 ? first : other));

    static IEnumerable<Mesh> Dots(string color, float width)
    {
        foreach (var (up, around) in new[] { (0, 0), (0, 90), (0, 180), (0, 270), (52, 45), (52, 135), (52, 225), (52, 315), (-52, 45), (-52, 135), (-52, 225), (-52, 315) })
            yield return Mesh.LowPolySphere.Scaled(width, width, 0.1f).Moved(0, 0, 0.47f).Rotated(up, around, 0).Painted(Color.Hex(color));
    }

    static IEnumerable<Mesh> Eyes()
    {
        foreach (var side in new[] { -1, 1 })
        {
            yield return Mesh.LowPolySphere.Scaled(0.26f, 0.3f, 0.14f).Moved(side * 0.17f, 0.1f, 0.45f).Painted(Color.White);
            yield return Mesh.LowPolySphere.Scaled(0.13f, 0.17f, 0.1f).Moved(side * 0.15f, 0.1f, 0.52f).Painted(Theme.Ink);
        }
    }

    static IEnumerable<Mesh> Horns(string color)
    {
        foreach (var side in new[] { -1, 1 })
            yield return Mesh.Cone.Scaled(0.2f, 0.34f, 0.2f).Moved(0, 0.6f, 0).Rotated(0, 0, side * 32).Painted(Color.Hex(color));
    }
}

namespace Whale.Jumps.TwoBalls;

/// <summary>The pairs of balls that the child can choose from. A rod holds each pair together.</summary>
public static class BallPairs
{
    /// <summary>Distance from the middle of the rod to the centre of a ball.</summary>
    public const float HalfRodLength = 0.85f;

    public const float BallWidth = 1.1f;

    /// <summary>Half the width of a pair of balls.</summary>
    public const float HalfPairWidth = HalfRodLength + BallWidth / 2;

    static readonly Material Polished = new() { Shine = 0.7f };

    static readonly (string Name, int Price, string MainColor, string RodColor, Func<Mesh> CreateBall)[] Kinds =
    [
        ("Cherries", 0, "#FF3B5C", "#5CB04A", () => Round("#FF3B5C")),
        ("Ladybirds", 30, "#FF7A2E", "#33264D", () => Dotted("#FF7A2E", "#33264D", 0.26f)),
        ("Melons", 60, "#4FB34A", "#E8F7B0", () => Striped("#3E9A3A", "#9BDB6B")),
        ("Footballs", 100, "#FFFFFF", "#4D96FF", () => Dotted("#FFFFFF", "#22385C", 0.34f)),
        ("Candies", 150, "#FF70A5", "#FFFFFF", () => Striped("#FF5D98", "#FFE1EC")),
        ("Monsters", 200, "#9B6DFF", "#2EC4B6", () => Horned("#9B6DFF", "#FFD23F")),
    ];

    public static IReadOnlyList<Character> All { get; } =
    [
        .. from kind in Kinds
           let look = Look(kind.Name, Color.Hex(kind.RodColor), kind.CreateBall)
           select new Character(kind.Name, kind.Price, look),
    ];

    /// <summary>Returns the colour of the balls' trails, and of the fragments when the rod breaks.</summary>
    public static Color MainColor(int index) => Color.Hex(Kinds[index].MainColor);

    static Template Look(string name, Color rodColor, Func<Mesh> createBall)
    {
        // A character's model is two units wide, so all sizes are divided by half the pair's width. It stands at height 0, so its centre is
        // at height 1.
        // The ball is created when this pair is first shown.
        Mesh? ballWithEyes = null;
        var rod = Mesh.Cylinder.Scaled(0.26f, HalfRodLength * 2, 0.26f).Rotated(0, 0, 90).Scaled(1 / HalfPairWidth).Painted(rodColor);
        return new(name, node =>
        {
            ballWithEyes ??= Mesh.Join([createBall(), .. Eyes()]).Scaled(BallWidth / HalfPairWidth);
            var rodNode = node.AddChild("Rod");
            rodNode.LocalPosition = Vector3.UnitY;
            rodNode.Add(new Model { Mesh = rod });
            foreach (var side in new[] { -1, 1 })
            {
                var ball = node.AddChild("Ball");
                ball.LocalPosition = new(side * HalfRodLength / HalfPairWidth, 1, 0);
                ball.Add(new Model { Mesh = ballWithEyes, Material = Polished });
            }
        });
    }

    // ---- Balls, one unit wide, with their faces to the front ----

    static Mesh Round(string color) => Mesh.Sphere.Painted(Color.Hex(color));

    static Mesh Striped(string firstColor, string secondColor)
    {
        const int sides = 24;
        var ball = Mesh.Lathe(sides, Mesh.Arc(default, radius: 0.5f, from: -90, to: 90, steps: 10));
        return Props.Striped(ball, sides, Color.Hex(firstColor), Color.Hex(secondColor));
    }

    static Mesh Dotted(string color, string dotColor, float dotWidth)
    {
        // Angles of the dots in degrees: up or down from the middle, and around the ball.
        (float Up, float Around)[] dotAngles =
        [
            (0, 0), (0, 90), (0, 180), (0, 270),
            (52, 45), (52, 135), (52, 225), (52, 315),
            (-52, 45), (-52, 135), (-52, 225), (-52, 315),
        ];
        var dot = Mesh.LowPolySphere.Scaled(dotWidth, dotWidth, 0.1f).Moved(0, 0, 0.47f).Painted(Color.Hex(dotColor));
        return Mesh.Join([Round(color), .. dotAngles.Select(angles => dot.Rotated(angles.Up, angles.Around, 0))]);
    }

    static Mesh Horned(string color, string hornColor)
    {
        var horn = Mesh.Cone.Scaled(0.2f, 0.34f, 0.2f).Moved(0, 0.6f, 0).Painted(Color.Hex(hornColor));
        return Mesh.Join([Round(color), horn.Rotated(0, 0, -32), horn.Rotated(0, 0, 32)]);
    }

    static IEnumerable<Mesh> Eyes()
    {
        foreach (var side in new[] { -1, 1 })
        {
            yield return Mesh.LowPolySphere.Scaled(0.26f, 0.3f, 0.14f).Moved(side * 0.17f, 0.1f, 0.45f).Painted(Color.White);
            yield return Mesh.LowPolySphere.Scaled(0.13f, 0.17f, 0.1f).Moved(side * 0.15f, 0.1f, 0.52f).Painted(Theme.Ink);
        }
    }
}

namespace Whale.Jumps.TwoBalls;

/// <summary>Templates of the obstacles, each as wide as the screen.</summary>
static class Obstacles
{
    const float Edge = 17, Thickness = 0.7f;

    /// <summary>The gates at the start of a round. The first gate is the widest.</summary>
    public static readonly Template[] Gates = [.. new[] { 3.8f, 2.5f, 2.6f, 2.5f, 2.6f, 2.5f, 2.6f, 2.5f, 2.6f, 2.5f }.Select(Gate)];

    /// <summary>Moving obstacles, which come after all <see cref="Gates"/>. The first one is the easiest.</summary>
    public static readonly Template[] Moving =
    [
        new("Doors", node =>
        {
            foreach (var side in new[] { -1, 1 })
            {
                Branch(node, side * 5.2f, side * Edge);
                Beam(node, side * 1.6f, side * 4.6f, Theme.Pink).Add(new sqtzMoveObstacle { moveSpeed = -side * 0.64f });
            }
        }),
        new("Shuttle", node =>
        {
            foreach (var side in new[] { -1, 1 }) Branch(node, side * 5.5f, side * Edge);
            Beam(node, -5, -3, Theme.Amber).Add(new sqtzMoveObstacle { moveSpeed = 1.45f });
        }),
        new("Mill", node =>
        {
            Branch(node, -6.8f, -Edge);
            Branch(node, 1.9f, Edge);
            Mill(node, -3.6f, Theme.Red, 32);
        }),
        new("Two mills", node =>
        {
            foreach (var side in new[] { -1, 1 })
            {
                Branch(node, side * 7.4f, side * Edge);
                Mill(node, side * 4.1f, Theme.Amber, side * 28);
            }
        }),
    ];

    static Template Gate(float gap) => new("Gate", node =>
    {
        foreach (var side in new[] { -1, 1 }) Branch(node, side * gap / 2, side * Edge);
    });

    static void Mill(Node node, float x, Color color, float speed)
    {
        var mill = node.AddChild("Mill").At(x, 0);
        Beam(mill, -2.9f, 2.9f, color);
        mill.AddChild("Hub").Add(new Model { Mesh = Props.Hub });
        mill.Add(new sqtzRotateObstacle { angularSpeed = speed });
    }

    /// <summary>Adds a horizontal bar whose ends are at <paramref name="from"/> and <paramref name="to"/>.</summary>
    static Node Beam(Node node, float from, float to, Color color)
    {
        var size = new Vector3(MathF.Abs(to - from), Thickness, 1.4f);
        return Bar(node, (from + to) / 2, size, new Model { Mesh = Mesh.Block(size.X, size.Y, size.Z, 0.25f), Tint = color });
    }

    /// <param name="tip">Horizontal position of the branch's free end.</param>
    static void Branch(Node node, float tip, float root)
    {
        var length = MathF.Abs(root - tip);
        var look = Props.Branch(length, Thickness);
        Bar(node, (tip + root) / 2, new(length, Thickness, 1.4f), new Model { Mesh = root > 0 ? look : look.Scaled(-1, 1, 1) });
    }

    static Node Bar(Node node, float x, Vector3 size, Model look)
    {
        var bar = node.AddChild("Bar").At(x, 0);
        bar.Tag = "Obstacle";
        bar.Add(look);
        bar.Add(new BoxCollider3D { Size = size, IsTrigger = true });
        return bar;
    }
}

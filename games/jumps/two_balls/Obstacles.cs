namespace Whale.Jumps.TwoBalls;

/// <summary>What stands in the way, from one side of the screen to the other. The first three are the easiest.</summary>
static class Obstacles
{
    const float Edge = 17, Thickness = 0.7f;

    public static readonly Template[] All =
    [
        Gate("Wide gate", 3.8f, Theme.Green),
        Gate("Gate", 2.9f, Theme.Yellow),
        Gate("Narrow gate", 2.4f, Theme.Coral),
        new("Doors", node =>
        {
            foreach (var side in new[] { -1, 1 })
            {
                Beam(node, side * 5.2f, side * Edge, Theme.Blue);
                Beam(node, side * 1.6f, side * 4.6f, Theme.Pink).Add(new sqtzMoveObstacle { moveSpeed = -side * 0.8f });
            }
        }),
        new("Shuttle", node =>
        {
            foreach (var side in new[] { -1, 1 }) Beam(node, side * 5.5f, side * Edge, Theme.Purple);
            Beam(node, -5, -3, Theme.Amber).Add(new sqtzMoveObstacle { moveSpeed = 1.8f });
        }),
        new("Mill", node =>
        {
            Beam(node, -Edge, -6.8f, Theme.Teal);
            Beam(node, 1.9f, Edge, Theme.Teal);
            Mill(node, -3.6f, Theme.Red, 40);
        }),
        new("Two mills", node =>
        {
            foreach (var side in new[] { -1, 1 })
            {
                Beam(node, side * 7, side * Edge, Theme.Blue);
                Mill(node, side * 3.7f, Theme.Amber, side * 35);
            }
        }),
    ];

    static Template Gate(string name, float gap, Color color) => new(name, node =>
    {
        Beam(node, -Edge, -gap / 2, color);
        Beam(node, gap / 2, Edge, color);
    });

    static void Mill(Node node, float x, Color color, float speed)
    {
        var mill = node.AddChild("Mill").At(x, 0);
        Beam(mill, -2.9f, 2.9f, color);
        mill.AddChild("Hub").Add(new Model { Mesh = Props.Hub });
        mill.Add(new sqtzRotateObstacle { angularSpeed = speed });
    }

    static Node Beam(Node node, float from, float to, Color color)
    {
        var size = new Vector3(MathF.Abs(to - from), Thickness, 1.4f);
        var beam = node.AddChild("Beam").At((from + to) / 2, 0);
        beam.Tag = "Obstacle";
        beam.Add(new Model { Mesh = Mesh.Block(size.X, size.Y, size.Z, 0.25f), Tint = color });
        beam.Add(new BlockCollider { Size = size, IsTrigger = true });
        return beam;
    }
}

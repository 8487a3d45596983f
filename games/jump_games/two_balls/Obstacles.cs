namespace Whale.Jumps.TwoBalls;

/// <summary>Templates of the obstacles, each as wide as the screen.</summary>
static class Obstacles
{
    /// <summary>Horizontal distance from the middle to the root of each branch, which is outside of the screen.</summary>
    const float RootX = 17;

    /// <summary>Height of the branches and bars.</summary>
    const float Thickness = 0.7f;

    const float Depth = 1.4f;

    /// <summary>
    /// Widths of the gaps in the <see cref="Gates"/>. A horizontal pair of balls only fits through the first one. The small differences
    /// between the others don't matter for the child.
    /// </summary>
    static readonly float[] GapWidths = [3.8f, 2.5f, 2.6f, 2.5f, 2.6f, 2.5f, 2.6f, 2.5f, 2.6f, 2.5f];

    /// <summary>The gates at the start of a round. The first gate is the widest.</summary>
    public static readonly Template[] Gates = [.. GapWidths.Select(Gate)];

    /// <summary>Moving obstacles, which come after all <see cref="Gates"/>. The first one is the easiest.</summary>
    public static readonly Template[] Moving =
    [
        new("Doors", node =>
        {
            foreach (var side in new[] { -1, 1 })
            {
                AddBranch(node, tipX: side * 5.2f, rootX: side * RootX);
                var door = AddBeam(node, fromX: side * 1.6f, toX: side * 4.6f, Theme.Pink);
                door.Add(new sqtzMoveObstacle { moveSpeed = -side * 0.64f });
            }
        }),
        new("Shuttle", node =>
        {
            AddBranch(node, tipX: -5.5f, rootX: -RootX);
            AddBranch(node, tipX: 5.5f, rootX: RootX);
            var shuttle = AddBeam(node, fromX: -5, toX: -3, Theme.Amber);
            shuttle.Add(new sqtzMoveObstacle { moveSpeed = 1.45f });
        }),
        new("Mill", node =>
        {
            AddBranch(node, tipX: -6.8f, rootX: -RootX);
            AddBranch(node, tipX: 1.9f, rootX: RootX);
            AddMill(node, x: -3.6f, Theme.Red, angularSpeed: 32);
        }),
        new("Two mills", node =>
        {
            foreach (var side in new[] { -1, 1 })
            {
                AddBranch(node, tipX: side * 7.4f, rootX: side * RootX);
                AddMill(node, x: side * 4.1f, Theme.Amber, angularSpeed: side * 28);
            }
        }),
    ];

    static Template Gate(float gapWidth) => new("Gate", node =>
    {
        AddBranch(node, tipX: -gapWidth / 2, rootX: -RootX);
        AddBranch(node, tipX: gapWidth / 2, rootX: RootX);
    });

    /// <param name="tipX">Horizontal position of the branch's free end.</param>
    static void AddBranch(Node node, float tipX, float rootX)
    {
        var length = MathF.Abs(rootX - tipX);
        var mesh = Props.Branch(length, Thickness);
        // In the mesh, the tip points to the left.
        var isOnLeft = rootX < 0;
        if (isOnLeft) mesh = mesh.Scaled(-1, 1, 1);
        AddBar(node, (tipX + rootX) / 2, length, new Model { Mesh = mesh });
    }

    /// <summary>Adds a rotating beam.</summary>
    static void AddMill(Node node, float x, Color color, float angularSpeed)
    {
        var mill = node.AddChild("Mill").At(x, 0);
        AddBeam(mill, fromX: -2.9f, toX: 2.9f, color);
        mill.AddChild("Hub").Add(new Model { Mesh = Props.Hub });
        mill.Add(new sqtzRotateObstacle { angularSpeed = angularSpeed });
    }

    /// <summary>Adds a horizontal beam with its ends at these horizontal positions.</summary>
    static Node AddBeam(Node node, float fromX, float toX, Color color)
    {
        var length = MathF.Abs(toX - fromX);
        var mesh = Mesh.Block(length, Thickness, Depth, edge: 0.25f);
        return AddBar(node, (fromX + toX) / 2, length, new Model { Mesh = mesh, Tint = color });
    }

    /// <summary>Adds a horizontal bar: a branch or a beam. The round ends if a ball touches it.</summary>
    static Node AddBar(Node node, float centerX, float length, Model model)
    {
        var bar = node.AddChild("Bar").At(centerX, 0);
        bar.Tag = "Obstacle";
        bar.Add(model);
        bar.Add(new BoxCollider3D { Size = new(length, Thickness, Depth), IsTrigger = true });
        return bar;
    }
}

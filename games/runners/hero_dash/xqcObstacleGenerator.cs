namespace Whale.Runners.HeroDash;

/// <summary>Adds groups of obstacles beyond the edge of the screen.</summary>
public sealed class xqcObstacleGenerator : Component
{
    /// <summary>Distance from the hero to the right edge of the screen, where the next group of obstacles appears.</summary>
    const float EdgeDistance = 16;

    public Node hero;

    /// <summary>The newest group of obstacles, or null at the start of a run.</summary>
    Node? lastGroup;

    /// <summary>Groups of obstacles that can appear at the current difficulty.</summary>
    public Template[] Obstacles { get; set; } = [];

    /// <summary>The nearest obstacle ahead of the hero, or null if none is on the screen.</summary>
    public Node? Next
    {
        get
        {
            var obstacles = Node.GetAllInChildren<Collider>().Select(collider => collider.Node);
            var visible = obstacles.Where(obstacle => obstacle.Position2D.X - hero.Position2D.X is > 0 and < EdgeDistance);
            return visible.MinBy(obstacle => obstacle.Position2D.X);
        }
    }

    public void ResetGenerator()
    {
        foreach (var group in Node.Children) group.Destroy();
        lastGroup = null;
        Obstacles = []; // none until the next run has chosen its own
    }

    protected override void OnUpdate()
    {
        var heroX = hero.Position2D.X;
        foreach (var group in Node.Children)
        {
            // The end of the group is then half its size behind the hero. Even for the smallest group, that is off-screen.
            var isFarBehind = heroX > group.Position2D.X + SizeOf(group);
            if (isFarBehind) group.Destroy();
        }

        var edgeX = heroX + EdgeDistance;
        // The next group follows as soon as the middle of the last one reaches the edge.
        var hasRoom = !lastGroup || lastGroup.Position2D.X < edgeX;
        if (hasRoom && Obstacles.Length > 0) GenerateObstacle(Random.Pick(Obstacles), edgeX);
    }

    /// <summary>Adds a group of obstacles, so far beyond the edge that it doesn't overlap the last group.</summary>
    /// <param name="edgeX">Position of the screen's edge, where the middle of the last group is now.</param>
    void GenerateObstacle(Template template, float edgeX)
    {
        var groupToMeasure = template.CreateOutsideScene(World);
        var size = SizeOf(groupToMeasure);
        var lastSize = lastGroup ? SizeOf(lastGroup) : size;
        var x = edgeX + (lastSize + size) / 2;
        lastGroup = template.Instantiate(Node, new(x, 0, 0));
    }

    static float SizeOf(Node group) => group.Get<xqcObstacleGroup>()!.Size;
}

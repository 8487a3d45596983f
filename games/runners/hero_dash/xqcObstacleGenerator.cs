namespace Whale.Runners.HeroDash;

/// <summary>Adds groups of obstacles beyond the edge of the screen.</summary>
public sealed class xqcObstacleGenerator : Component
{
    /// <summary>Distance from the hero to the right edge of the screen, where the next group of obstacles appears.</summary>
    const float ahead = 16;

    public Node hero;

    Node? last;

    /// <summary>Groups of obstacles that can appear at the current difficulty.</summary>
    public Template[] Obstacles { get; set; } = [];

    /// <summary>The nearest obstacle ahead of the hero, or null if none is on the screen.</summary>
    public Node? Next => Node.GetAllInChildren<Collider>().Select(part => part.Node)
        .Where(part => part.Position2D.X - hero.Position2D.X is > 0 and < ahead).MinBy(part => part.Position2D.X);

    public void ResetGenerator()
    {
        foreach (var group in Node.Children) group.Destroy();
        last = null;
    }

    protected override void OnUpdate()
    {
        var here = hero.Position2D.X;
        foreach (var group in Node.Children)
            if (here > group.Position2D.X + SizeOf(group)) group.Destroy();
        if (Obstacles.Length > 0 && (!last || last.Position2D.X < here + ahead)) GenerateObstacle(Random.Pick(Obstacles), here + ahead);
    }

    void GenerateObstacle(Template group, float from)
    {
        var size = SizeOf(group.Sample(World));
        last = group.Instantiate(Node, new(from + ((last ? SizeOf(last) : size) + size) / 2, 0, 0));
    }

    static float SizeOf(Node group) => group.Get<xqcObstacleGroup>()!.Size;
}

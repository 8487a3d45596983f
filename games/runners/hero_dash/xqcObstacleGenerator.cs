namespace Whale.Runners.HeroDash;

/// <summary>Places one group of obstacles after another, where the child doesn't see it yet.</summary>
public sealed class xqcObstacleGenerator : Component
{
    /// <summary>From the hero to the edge of the screen, where the next group begins.</summary>
    const float ahead = 16;

    public Node hero;

    Node? last;

    /// <summary>The groups that may come from now on.</summary>
    public Template[] Obstacles { get; set; } = [];

    /// <summary>The first thing in sight ahead.</summary>
    public Node? Next => Node.GetAll<Collider>().Select(part => part.Node)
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

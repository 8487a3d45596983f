namespace Whale.Jumps.ColourJump;

/// <summary>Adds obstacles above the camera, and removes those below it. Harder kinds of obstacles come later.</summary>
public sealed class Spawner : Component
{
    /// <summary>Vertical space between two obstacles. It leaves the jellyfish enough room to wait.</summary>
    const float yOffset = 4.6f;

    /// <summary>Distance above the camera at which obstacles are added, and distance below it at which they are removed.</summary>
    const float Above = 9, destroyOffset = 9;

    const int ObstaclesPerNewKind = 3;

    /// <summary>Smallest height at which an obstacle may begin, so that there is room for the first jump.</summary>
    const float FirstHeight = 1.5f;

    const float LedgeWidth = 2.3f;

    public (Template Kind, float Height)[] obstacles = [];
    public Node camera;

    float top;
    int created;

    public void InitializeObstacles()
    {
        foreach (var obstacle in Node.Children) obstacle.Destroy();
        (top, created) = (FirstHeight, 0);
    }

    protected override void OnUpdate()
    {
        var height = camera.Position2D.Y;
        foreach (var obstacle in Node.Children)
            if (obstacle.Position2D.Y < height - destroyOffset) obstacle.Destroy();
        while (top < height + Above) SpawnObstacle();
    }

    void SpawnObstacle()
    {
        var known = Math.Min(created++ / ObstaclesPerNewKind + 1, obstacles.Length);
        var (kind, size) = Random.Pick(obstacles[..known]);
        kind.Instantiate(Node, new(0, top + size / 2, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1]) SpawnLedge(new(side * (VisibleArea.Window(World).Max.X - LedgeWidth * 0.55f), top + Random.Range(0, size)));
        top += size + yOffset;
    }

    /// <summary>Adds a rock at the edge of the screen. The rocks show how fast the jellyfish rises.</summary>
    void SpawnLedge(Vector2 position)
    {
        var ledge = Node.AddChild("Ledge").At(position.X, position.Y);
        ledge.AddPicture(Props.Rock, LedgeWidth);
        ledge.AddChild("Plant").At(Random.Range(-0.4f, 0.4f), 0.7f).AddPicture(Random.Pick(Props.Plants), 1.1f).Order = -1;
    }
}

namespace Whale.Jumps.ColourJump;

/// <summary>Adds obstacles above the camera, and removes those below it. Harder kinds of obstacles come later.</summary>
public sealed class Spawner : Component
{
    /// <summary>Distance above the camera at which obstacles are added.</summary>
    const float SpawnDistance = 9;

    /// <summary>A harder kind of obstacle joins the others each time this many obstacles have been added.</summary>
    const int ObstaclesPerNewKind = 3;

    /// <summary>Width of the rocks at the left and right edges of the screen.</summary>
    const float EdgeRockWidth = 2.3f;

    /// <summary>Height at which the first obstacle begins, so that there is room for the first jump.</summary>
    public float initialYOffset = 1.5f;

    /// <summary>Vertical space between two obstacles. It leaves the jellyfish enough room to wait.</summary>
    public float yOffset = 4.6f;

    /// <summary>Distance below the camera at which obstacles are removed. If it is less than 9, the child may see them vanish.</summary>
    public float destroyOffset = 9;

    /// <summary>Kinds of obstacles from easy to hard, and the height of each.</summary>
    public (Template Kind, float Height)[] obstacles = [];
    public Node camera;

    /// <summary>Vertical position at which the next obstacle begins.</summary>
    float top;

    int obstacleCount;

    /// <summary>Removes all obstacles. The next update adds the first ones of the new round.</summary>
    public void InitializeObstacles()
    {
        foreach (var obstacle in Node.Children) obstacle.Destroy();
        top = initialYOffset;
        obstacleCount = 0;
    }

    protected override void OnUpdate()
    {
        var cameraY = camera.Position2D.Y;
        foreach (var obstacle in Node.Children)
        {
            if (obstacle.Position2D.Y < cameraY - destroyOffset) obstacle.Destroy();
        }
        while (top < cameraY + SpawnDistance) SpawnObstacle();
    }

    void SpawnObstacle()
    {
        var kindCount = Math.Min(obstacleCount / ObstaclesPerNewKind + 1, obstacles.Length);
        obstacleCount++;
        var (kind, height) = Random.Pick(obstacles[..kindCount]);
        kind.Instantiate(Node, new(0, top + height / 2, 0));

        // The rocks lie just inside the window.
        var rockX = VisibleArea.Window(World).Max.X - EdgeRockWidth * 0.55f;
        SpawnEdgeRock(new(-rockX, top + Random.Range(0, height)));
        SpawnEdgeRock(new(rockX, top + Random.Range(0, height)));
        top += height + yOffset;
    }

    /// <summary>Adds a rock at the edge of the screen. The rocks show how fast the jellyfish rises.</summary>
    void SpawnEdgeRock(Vector2 position)
    {
        var rock = Node.AddChild("Rock").At(position.X, position.Y);
        rock.AddPicture(Props.Rock, EdgeRockWidth);
        var decoration = rock.AddChild("Decoration").At(Random.Range(-0.4f, 0.4f), 0.7f);
        decoration.AddPicture(Random.Pick(Props.Decorations), 1.1f).Order = -1;
    }
}

namespace Whale.TapGames.BrickBreaker;

/// <summary>Builds brick pictures in a size that fits the screen, and counts the bricks that are left.</summary>
public sealed class dzkBrickLayout : Component
{
    /// <summary>Number of rows when the bricks form a plain rectangle instead of a picture.</summary>
    const int BlockRows = 6;

    const float BrickScale = 1.2f;

    /// <summary>Distance of the top row from the middle of the screen, as a fraction of the screen's height.</summary>
    const float TopRowDistance = 0.35f;

    /// <summary>
    /// Names of the layouts, one of which is chosen at random. Each name ends with the <see cref="BrickPicture.Word"/> of a picture, except
    /// 几何-方块 (block): that layout is a plain rectangle of bricks.
    /// </summary>
    public string[] layoutNames =
    [
        "动物-猫", "动物-狗", "交通-飞机", "交通-汽车", "几何-爱心", "几何-方块", "几何-星星", "几何-太阳", "表情-笑脸", "自然-蘑菇",
    ];

    /// <summary>One template for each kind of brick.</summary>
    public Template[] brickPrefabs = [];

    /// <summary>All bricks of the current picture. In spite of the field's name, they include those that the ball has destroyed.</summary>
    readonly List<Node> activeBricks = [];

    /// <summary>Horizontal distance between the centres of two neighbouring bricks, in units.</summary>
    public float brickSpacingX { get; private set; }

    /// <summary>Vertical distance between the centres of two neighbouring bricks, in units.</summary>
    public float brickSpacingY { get; private set; }

    /// <summary>Number of columns of a plain rectangle of bricks. The spacing of the bricks follows from it, even in pictures.</summary>
    public int maxCols { get; private set; }

    public int GetActiveBrickCount() => activeBricks.Count(brick => !brick.IsDestroyed);

    public void ClearAllBricks()
    {
        foreach (var brick in activeBricks) brick.Destroy();
        activeBricks.Clear();
    }

    public void GenerateRandomLayout() => CreateLayoutByName(Random.Pick(layoutNames));

    public void GenerateLayoutByIndex(int index) => CreateLayoutByName(layoutNames[index]);

    /// <summary>Builds the picture whose word is part of this name, or a rectangle of bricks if there is no such picture.</summary>
    void CreateLayoutByName(string name)
    {
        ClearAllBricks();
        var halfHeight = World.Find<Camera>()?.HalfHeight ?? 5; // Without a camera, the window is 10 units high.
        var height = halfHeight * 2;
        var width = height * Screen.Size.X / Screen.Size.Y;
        AdjustBrickSpacing(width);
        Log.Info($"屏幕适配 - 宽度:{width:F2}, 高度:{height:F2}, 列数:{maxCols}, X间距:{brickSpacingX:F2}, Y间距:{brickSpacingY:F2}");

        var picture = BrickPicture.All.FirstOrDefault(picture => name.Contains(picture.Word))
            ?? BrickPicture.Block(maxCols, BlockRows, RandomKind);
        CreatePicture(picture, topRowY: height * TopRowDistance);
    }

    public void AdjustBrickSpacing(float screenWidth)
    {
        maxCols = ColumnCount(screenWidth);
        var availableWidth = screenWidth * 0.72f;
        brickSpacingX = Math.Clamp(availableWidth / maxCols, 0.55f, 0.85f);
        brickSpacingY = Math.Clamp(brickSpacingX * 0.6f, 0.35f, 0.55f);
    }

    static int ColumnCount(float screenWidth)
    {
        if (screenWidth < 12) return 8;
        if (screenWidth < 16) return 10;
        return 12;
    }

    int RandomKind() => Random.Range(1, brickPrefabs.Length + 1);

    void CreatePicture(BrickPicture picture, float topRowY)
    {
        var middleColumn = (picture.Columns - 1) / 2f;
        for (var row = 0; row < picture.Rows; row++)
        {
            for (var column = 0; column < picture.Columns; column++)
            {
                var kind = picture.KindAt(row, column);
                if (kind == 0) continue;
                // Kinds begin at 1. If there are fewer templates than kinds, several kinds share one.
                var prefab = brickPrefabs[(kind - 1) % brickPrefabs.Length];
                var x = (column - middleColumn) * brickSpacingX;
                var y = topRowY - row * brickSpacingY;
                CreateBrick(prefab, new(x, y, 0), picture.ColorAt(row, column));
            }
        }
    }

    void CreateBrick(Template prefab, Vector3 position, Color color)
    {
        var brick = prefab.Instantiate(Node, position);
        brick.Tag = dzkBall_script.BrickTag;
        brick.UniformScale = BrickScale;
        activeBricks.Add(brick);
        if (brick.Get<Picture>() is { } look) look.Tint = color;
    }
}

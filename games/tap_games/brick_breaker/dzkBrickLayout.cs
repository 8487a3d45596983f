namespace Whale.TapGames.BrickBreaker;

/// <summary>Builds brick pictures in a size that fits the screen, and counts the bricks that are left.</summary>
public sealed class dzkBrickLayout : Component
{
    const int BlockRows = 6;
    const float BrickScale = 1.2f;

    /// <summary>Height of the top row above the middle of the screen, as a fraction of the screen's height.</summary>
    const float HighestRow = 0.35f;

    static readonly string[] layoutNames =
        ["动物-猫", "动物-狗", "交通-飞机", "交通-汽车", "几何-爱心", "几何-方块", "几何-星星", "几何-太阳", "表情-笑脸", "自然-蘑菇"];

    readonly List<Node> activeBricks = [];

    /// <summary>One template for each kind of brick.</summary>
    public Template[] brickPrefabs = [];

    public float brickSpacingX { get; private set; }
    public float brickSpacingY { get; private set; }

    /// <summary>Number of columns when the bricks form a plain rectangle instead of a picture.</summary>
    public int maxCols { get; private set; }

    public int GetActiveBrickCount() => activeBricks.Count(brick => brick);

    public void ClearAllBricks()
    {
        foreach (var brick in activeBricks) brick.Destroy();
        activeBricks.Clear();
    }

    public void GenerateRandomLayout() => CreateLayoutByName(Random.Pick(layoutNames));

    /// <summary>Builds the brick picture with this name, or a rectangle of bricks if there is no such picture.</summary>
    void CreateLayoutByName(string name)
    {
        ClearAllBricks();
        var height = (World.Find<Camera>()?.HalfHeight ?? 5) * 2;
        var width = height * Screen.Size.X / Screen.Size.Y;
        AdjustBrickSpacing(width);
        Log.Info($"屏幕适配 - 宽度:{width:F2}, 高度:{height:F2}, 列数:{maxCols}, X间距:{brickSpacingX:F2}, Y间距:{brickSpacingY:F2}");
        var picture = BrickPicture.All.FirstOrDefault(picture => name.Contains(picture.Word))
            ?? BrickPicture.Block(maxCols, BlockRows, RandomKind);
        for (var row = 0; row < picture.Rows; row++)
            for (var column = 0; column < picture.Columns; column++)
                if (picture.KindAt(row, column) is > 0 and var kind)
                {
                    var x = (column - (picture.Columns - 1) / 2f) * brickSpacingX;
                    var y = height * HighestRow - row * brickSpacingY;
                    CreateBrick(brickPrefabs[(kind - 1) % brickPrefabs.Length], new(x, y, 0), picture.ColorAt(row, column));
                }
    }

    public void AdjustBrickSpacing(float screenWidth)
    {
        maxCols = screenWidth < 12 ? 8 : screenWidth < 16 ? 10 : 12;
        brickSpacingX = Math.Clamp(screenWidth * 0.72f / maxCols, 0.55f, 0.85f);
        brickSpacingY = Math.Clamp(brickSpacingX * 0.6f, 0.35f, 0.55f);
    }

    int RandomKind() => Random.Range(1, brickPrefabs.Length + 1);

    void CreateBrick(Template prefab, Vector3 position, Color color)
    {
        var brick = prefab.Instantiate(Node, position);
        (brick.Tag, brick.UniformScale) = ("Brick", BrickScale);
        activeBricks.Add(brick);
        if (brick.Get<Picture>() is { } look) look.Tint = color;
    }
}

namespace Whale.TapGames.BrickBreaker;

/// <summary>Chooses which picture is built of bricks.</summary>
public sealed class dzkBrickManager_script : Component
{
    public Template[] brickPrefabs = [];
    public string[] layoutNames =
        ["动物-猫", "动物-狗", "交通-飞机", "交通-汽车", "几何-爱心", "几何-方块", "几何-星星", "几何-太阳", "表情-笑脸", "自然-蘑菇"];

    dzkBrickLayout layoutManager = null!;

    public BrickPicture? Picture => layoutManager.Picture;
    public int BricksLeft => layoutManager.GetActiveBrickCount();
    public bool AllBricksDestroyed => BricksLeft == 0;

    protected override void OnCreate()
    {
        layoutManager = Node.GetOrAdd<dzkBrickLayout>();
        layoutManager.brickPrefabs = brickPrefabs;
    }

    public void GenerateRandomLayout()
    {
        if (brickPrefabs.Length > 0 && layoutNames.Length > 0) GenerateSpecificLayout(layoutNames[Random.Range(0, layoutNames.Length)]);
        else Log.Error("布局管理器未初始化或没有可用布局");
    }

    public void GenerateSpecificLayout(string name) => layoutManager.CreateLayoutByName(name);
    public void ClearAllBricks() => layoutManager.ClearAllBricks();
}

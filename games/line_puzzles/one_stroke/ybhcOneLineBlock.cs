namespace Whale.LinePuzzles.OneStroke;

/// <summary>A cell of the field: open ground, which the way fills, or a tree.</summary>
public sealed class ybhcOneLineBlock : Component
{
    public required Picture fillObj, wallRender;

    /// <summary>What stands here before the level begins to move.</summary>
    public bool isWall
    {
        get => wallRender.Node.IsActive;
        set => wallRender.Node.IsActive = value;
    }

    public bool isFilled { get; private set; }

    public void Fill(Color color)
    {
        isFilled = true;
        fillObj.Tint = color;
        fillObj.ScaleTo(1, 0.18f).Ease(Ease.OutBack);
    }

    public void Empty()
    {
        isFilled = false;
        fillObj.ScaleTo(0, 0.12f);
    }
}

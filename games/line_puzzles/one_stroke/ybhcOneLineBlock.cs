namespace Whale.LinePuzzles.OneStroke;

/// <summary>A cell of the field: open ground, which the way fills, or something that stands there.</summary>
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

    public void Paint(Color color, Art wall) => (fillObj.Tint, wallRender.Art) = (color, wall);

    public void Fill()
    {
        isFilled = true;
        fillObj.ScaleTo(1, 0.18f).Ease(Ease.OutBack);
    }

    public void Empty()
    {
        isFilled = false;
        fillObj.ScaleTo(0, 0.12f);
    }
}

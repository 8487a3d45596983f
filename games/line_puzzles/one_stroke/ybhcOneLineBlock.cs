namespace Whale.LinePuzzles.OneStroke;

/// <summary>A cell of the board. It is either open ground, which the path fills, or a wall.</summary>
public sealed class ybhcOneLineBlock : Component
{
    public required Picture fillObj, wallRender;

    /// <summary>Whether something blocks the path here, for example a tree.</summary>
    public bool isWall
    {
        get => wallRender.Node.IsActive;
        set => wallRender.Node.IsActive = value;
    }

    public bool isFilled { get; private set; }

    public void Paint(Color fillColor, Art wall)
    {
        fillObj.Tint = fillColor;
        wallRender.Art = wall;
    }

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

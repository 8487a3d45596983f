namespace Whale.Vision.SupplyDrop;

/// <summary>The calm sea, which covers the lower edge of ships and floating boxes.</summary>
sealed class Water : Drawable
{
    static readonly Color Surface = Color.Hex("#141C38");
    static readonly Color Depth = Color.Hex("#0A1026");

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        painter.Gradient(new Rect(window.Min, new Vector2(window.Max.X, 0)), Surface, Depth);
    }
}

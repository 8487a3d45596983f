namespace Whale.PlacementPuzzles.CarPark;

/// <summary>A meadow with the monsters' path above and the car park below.</summary>
sealed class Ground : Drawable
{
    public static readonly Color GrassColor = Color.Hex("#9BD870");
    static readonly Color PathColor = Color.Hex("#F2DCA5");
    static readonly Color EdgeColor = Color.Hex("#7FBF57");
    static readonly Color AsphaltColor = Color.Hex("#7D8FB0");

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        painter.Fill(new Rect(new(window.Min.X, 1.6f), new(window.Max.X, 3.4f)), EdgeColor);
        painter.Fill(new Rect(new(window.Min.X, 1.72f), new(window.Max.X, 3.4f)), PathColor);
        var carPark = new Rect(new(GridManager.MiddleX - 6.7f, -5.6f), new(GridManager.MiddleX + 6.7f, 1.55f));
        painter.RoundedRect(carPark, 0.5f, AsphaltColor);
    }
}

namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>The striped back wall of a room, with a large round window.</summary>
sealed class Wallpaper : Drawable
{
    static readonly Color Paper = Color.Hex("#BDE6F2");
    static readonly Color Stripe = Color.Hex("#AFDDEC");
    static readonly Color Frame = Color.Hex("#E9F8FC");
    static readonly Color Sky = Color.Hex("#93CDE3");

    protected override void Draw(Painter painter)
    {
        painter.Fill(Area, Paper);
        for (var x = Area.Min.X; x < Area.Max.X; x += 1)
        {
            var stripe = new Rect(new(x, Area.Min.Y), new(x + 0.5f, Area.Max.Y));
            painter.Fill(stripe, Stripe);
        }

        var windowWidth = MathF.Min(Size.X, Size.Y) * 0.42f;
        painter.Circle(default, width: windowWidth, Frame);
        painter.Circle(default, windowWidth * 0.88f, Sky);
        var moonPosition = new Vector2(windowWidth, windowWidth) * 0.14f;
        painter.Circle(moonPosition, windowWidth * 0.26f, Frame);
        painter.Fill(Rect.Around(default, new(windowWidth * 0.9f, windowWidth * 0.05f)), Frame);
        painter.Fill(Rect.Around(default, new(windowWidth * 0.05f, windowWidth * 0.9f)), Frame);
    }
}

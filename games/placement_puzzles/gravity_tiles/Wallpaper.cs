namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>The striped back wall of a room, with a large round window.</summary>
sealed class Wallpaper : Drawable
{
    static readonly Color Paper = Color.Hex("#BDE6F2"), Stripe = Color.Hex("#AFDDEC"), Frame = Color.Hex("#E9F8FC"), Sky = Color.Hex("#93CDE3");

    protected override void Draw(Painter painter)
    {
        painter.Fill(Area, Paper);
        for (var x = Area.Min.X; x < Area.Max.X; x += 1) painter.Fill(new Rect(new(x, Area.Min.Y), new(x + 0.5f, Area.Max.Y)), Stripe);
        var width = MathF.Min(Size.X, Size.Y) * 0.42f;
        painter.Circle(default, width, Frame);
        painter.Circle(default, width * 0.88f, Sky);
        painter.Circle(new Vector2(width, width) * 0.14f, width * 0.26f, Frame);
        painter.Fill(Rect.Around(default, new(width * 0.9f, width * 0.05f)), Frame);
        painter.Fill(Rect.Around(default, new(width * 0.05f, width * 0.9f)), Frame);
    }
}

namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>Squared paper. A cell is one unit wide.</summary>
sealed class Paper : Drawable
{
    const float LineWidth = 0.04f;

    static readonly Color LineColor = Color.Hex("#93CDE3");

    protected override void Draw(Painter painter)
    {
        painter.Fill(Area, Color.Hex("#BDE6F2"));
        for (var offset = 0f; offset <= Size.X; offset++)
        {
            painter.Fill(Rect.Around(new(Area.Min.X + offset, 0), new(LineWidth, Size.Y)), LineColor);
            painter.Fill(Rect.Around(new(0, Area.Min.Y + offset), new(Size.X, LineWidth)), LineColor);
        }
    }
}

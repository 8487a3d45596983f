namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>Squared paper. A cell is one unit wide.</summary>
sealed class Paper : Drawable
{
    protected override void Draw(Painter painter)
    {
        painter.Fill(Area, Color.Hex("#BDE6F2"));
        for (var line = 0f; line <= Size.X; line++)
        {
            painter.Fill(Rect.Around(new(Area.Min.X + line, 0), new(0.04f, Size.Y)), Color.Hex("#93CDE3"));
            painter.Fill(Rect.Around(new(0, Area.Min.Y + line), new(Size.X, 0.04f)), Color.Hex("#93CDE3"));
        }
    }
}

namespace Whale.SportsBoard.Basketball;

/// <summary>A wooden floor in perspective. It reaches the bottom of the window, whatever the window's size.</summary>
sealed class Court : Drawable
{
    /// <summary>Strength of the perspective. The higher this value, the more the floorboards widen towards the player.</summary>
    const float Widening = 0.125f;

    static readonly Color Wood = Color.Hex("#F2A65A"), Joint = Color.Hex("#DB8C42"), Edge = Color.Hex("#FFD7A0");

    protected override void Draw(Painter painter)
    {
        painter.Fill(Area, Wood);
        painter.Fill(new Rect(new(Area.Min.X, Area.Max.Y - 0.12f), Area.Max), Edge);
        var scale = 1 + Area.Size.Y * Widening;
        for (var x = Area.Min.X; x < Area.Max.X; x += 1.5f)
            painter.Line(new(x, Area.Max.Y - 0.12f), new(x * scale, Area.Min.Y), 0.05f, Joint);
    }
}

namespace Whale.SportsBoard.Basketball;

/// <summary>A wooden floor with a line before the basket.</summary>
sealed class Court : Drawable
{
    static readonly Color Wood = Color.Hex("#F2A65A"), Joint = Color.Hex("#DB8C42"), Edge = Color.Hex("#FFD7A0");

    protected override void Draw(Painter painter)
    {
        painter.Fill(Area, Wood);
        painter.Fill(new Rect(new(Area.Min.X, Area.Max.Y - 0.12f), Area.Max), Edge);
        for (var x = Area.Min.X; x < Area.Max.X; x += 1.5f)
            painter.Line(new(x, Area.Max.Y - 0.12f), new(x * 1.25f, Area.Min.Y), 0.05f, Joint);
    }
}

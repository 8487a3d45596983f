namespace Whale.Dichoptic.FallingFruit;

/// <summary>
/// The background behind the falling fruit: a strip from the top of the window to the bowl, and the inside of the bowl.
/// </summary>
public sealed class Shaft : Drawable
{
    public Color Color { get; set; }

    protected override void Draw(Painter painter) => Draw(painter, Area, top: painter.Window.Max.Y, Color);

    /// <param name="top">Vertical position at which the strip begins.</param>
    public static void Draw(Painter painter, Rect bowlArea, float top, Color color)
    {
        var center = bowlArea.Center;
        var radius = bowlArea.Size.X * 0.48f;
        var stripLeft = center.X - radius * 0.65f;
        var stripRight = center.X + radius * 0.65f;
        painter.Fill(new Rect(new(stripLeft, center.Y), new(stripRight, top)), color);
        painter.Circle(center, width: radius * 2, color);
    }
}

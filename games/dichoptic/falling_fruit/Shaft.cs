namespace Whale.Dichoptic.FallingFruit;

/// <summary>
/// The dark background behind the falling fruit: a strip from the top of the window to the bowl, and the inside of the bowl.
/// </summary>
public sealed class Shaft : Drawable
{
    protected override void Draw(Painter painter) => Draw(painter, Area, painter.Window.Max.Y);

    public static void Draw(Painter painter, Rect bowl, float top)
    {
        var (center, radius) = (bowl.Center, bowl.Size.X * 0.48f);
        painter.Fill(new Rect(new(center.X - radius * 0.65f, center.Y), new(center.X + radius * 0.65f, top)), Theme.Night);
        painter.Circle(center, radius * 2, Theme.Night);
    }
}

namespace Whale.Dichoptic.FallingFruit;

/// <summary>What lies beneath the fruit: the dark way down from the top of the window, and the inside of the bowl.</summary>
public sealed class Shaft : Drawable
{
    protected override void Draw(Painter painter) => Draw(painter, Area, painter.Window.Max.Y);

    public static void Draw(Painter painter, Rect bowl, float top)
    {
        var (middle, radius) = (bowl.Middle, bowl.Size.X * 0.48f);
        painter.Fill(new Rect(new(middle.X - radius * 0.65f, middle.Y), new(middle.X + radius * 0.65f, top)), Theme.Night);
        painter.Disc(middle, radius * 2, Theme.Night);
    }
}

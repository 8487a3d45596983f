namespace Whale.SportsBoard.Basketball;

/// <summary>Golden light at the upper and lower edges of the screen.</summary>
public sealed class Glow : Drawable
{
    protected override void Draw(Painter painter)
    {
        var transparent = Theme.Yellow.WithAlpha(0);
        var upperHalf = new Rect(new(Area.Min.X, Area.Center.Y), Area.Max);
        var lowerHalf = new Rect(Area.Min, new(Area.Max.X, Area.Center.Y));
        painter.Gradient(upperHalf, Theme.Yellow, transparent);
        painter.Gradient(lowerHalf, transparent, Theme.Yellow);
    }
}

namespace Whale.SportsBoard.Basketball;

/// <summary>Golden light at the upper and lower edges of the screen.</summary>
public sealed class Glow : Drawable
{
    protected override void Draw(Painter painter)
    {
        var clear = Theme.Yellow.WithAlpha(0);
        var center = Area.Center.Y;
        painter.Gradient(new(new(Area.Min.X, center), Area.Max), Theme.Yellow, clear);
        painter.Gradient(new(Area.Min, new(Area.Max.X, center)), clear, Theme.Yellow);
    }
}

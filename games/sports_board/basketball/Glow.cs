namespace Whale.SportsBoard.Basketball;

/// <summary>Golden light from above and below, which leaves the middle clear.</summary>
public sealed class Glow : Drawable
{
    protected override void Draw(Painter painter)
    {
        var clear = Theme.Yellow.WithAlpha(0);
        var middle = Area.Middle.Y;
        painter.Fade(new(new(Area.Min.X, middle), Area.Max), Theme.Yellow, clear);
        painter.Fade(new(Area.Min, new(Area.Max.X, middle)), clear, Theme.Yellow);
    }
}

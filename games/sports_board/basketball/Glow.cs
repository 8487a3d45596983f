namespace Whale.SportsBoard.Basketball;

/// <summary>Golden light over the whole screen.</summary>
public sealed class Glow : Drawable
{
    protected override void Draw(Painter painter) => painter.Fill(Area, Theme.Yellow);
}

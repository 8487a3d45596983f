namespace Whale.Kit;

/// <summary>Dims all that is beneath it, the window's margins too.</summary>
sealed class Dimmer : Drawable
{
    protected override void Draw(Painter painter) => painter.Fill(painter.Window, Theme.Night.WithAlpha(0.5f));
}

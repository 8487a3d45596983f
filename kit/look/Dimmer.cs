namespace Whale.Kit;

/// <summary>Darkens everything beneath it, up to the edges of the window.</summary>
sealed class Dimmer : Drawable
{
    protected override void Draw(Painter painter) => painter.Fill(painter.Window, Theme.Night.WithAlpha(0.5f));
}

namespace Whale.Kit;

/// <summary>Dims everything beneath it, including the margins of the window.</summary>
sealed class Dimmer : Drawable
{
    protected override void Draw(Painter painter) => painter.Fill(painter.Window, Theme.Night.WithAlpha(0.5f));
}

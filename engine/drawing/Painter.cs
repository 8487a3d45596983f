namespace Whale.Engine;

/// <summary>Draws what the components ask for into the window.</summary>
public sealed class Painter
{
    public void Draw(Art art, Drawable place) => _ = (art, place);
}

namespace Whale.Engine;

/// <summary>Shows a piece of art, in the world or on a canvas.</summary>
public sealed class Picture : Drawable
{
    public Art? Art { get; set; }
    public bool IsMirrored { get; set; }

    protected internal override void Draw(Painter painter)
    {
        if (Art != null) painter.Draw(Art, Area, IsMirrored);
    }

    protected internal override void Preload(Painter painter) => Draw(painter);
}

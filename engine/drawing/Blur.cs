namespace Whale.Engine;

/// <summary>Blurs everything that is drawn before this component.</summary>
public class Blur : Drawable
{
    /// <summary>Whether the picture has been blurred since it was last unfrozen.</summary>
    bool hasPicture;

    /// <summary>Number of times the picture is halved in size before it is blurred. A smaller picture is blurred faster.</summary>
    public int Halvings { get; init; }

    /// <summary>
    /// Distances between samples, in pixels of the smaller picture. The picture is blurred once for each of them, so more passes blur it
    /// further.
    /// </summary>
    public float[] Spreads { get; init; } = [];

    /// <summary>Whether to keep showing the same picture. That is much faster, because nothing behind it has to be drawn.</summary>
    public bool IsFrozen
    {
        get;
        set
        {
            field = value;
            if (!value) hasPicture = false;
        }
    }

    /// <summary>Whether the renderer can skip everything before this component.</summary>
    internal bool HidesOthers => IsFrozen && hasPicture;

    protected internal override void Draw(Painter painter)
    {
        if (HidesOthers)
        {
            painter.RepeatBlur();
            return;
        }
        painter.Blur(Halvings, Spreads);
        hasPicture = true;
    }
}

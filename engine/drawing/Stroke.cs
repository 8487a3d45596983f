namespace Whale.Engine;

/// <summary>Something long and thin that may change its width and its colour from one end to the other.</summary>
public abstract class Stroke : Drawable
{
    public float Width { get; set; } = 0.1f;

    /// <summary>How wide it is where it ends; as wide as where it begins, unless this is said.</summary>
    public float? EndWidth { get; set; }

    /// <summary>Its colours from the beginning to the end, which blend into each other.</summary>
    public Color[] Colors { get; set; } = [Color.White];

    /// <summary>How it looks at some share of its length.</summary>
    private protected LinePoint Point(Vector3 position, float fraction)
    {
        var step = fraction * (Colors.Length - 1);
        var from = Math.Clamp((int)step, 0, Math.Max(0, Colors.Length - 2));
        var color = Colors.Length == 1 ? Colors[0] : Color.Lerp(Colors[from], Colors[from + 1], step - from);
        return new(position, float.Lerp(Width, EndWidth ?? Width, fraction), color);
    }
}

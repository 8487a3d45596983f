namespace Whale.Engine;

/// <summary>A line whose width and colour can change from one end to the other.</summary>
public abstract class Stroke : Drawable
{
    public float Width { get; set; } = 0.1f;

    /// <summary>Width at the end. By default, it is the same as at the start.</summary>
    public float? EndWidth { get; set; }

    /// <summary>Colours of the gradient along the line, evenly spaced from start to end.</summary>
    public Color[] Colors { get; set; } = [Color.White];

    /// <summary>Returns a point with the width and colour that the line has at this fraction of its length.</summary>
    private protected LinePoint Point(Vector3 position, float fraction)
    {
        var step = fraction * (Colors.Length - 1);
        var from = Math.Clamp((int)step, 0, Math.Max(0, Colors.Length - 2));
        var color = Colors.Length == 1 ? Colors[0] : Color.Lerp(Colors[from], Colors[from + 1], step - from);
        return new(position, float.Lerp(Width, EndWidth ?? Width, fraction), color);
    }
}

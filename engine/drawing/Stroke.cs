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
    private protected LinePoint PointAt(Vector3 position, float fraction)
    {
        var width = float.Lerp(Width, EndWidth ?? Width, fraction);
        return new(position, width, ColorAt(fraction));
    }

    Color ColorAt(float fraction)
    {
        if (Colors.Length == 1) return Colors[0];
        var position = fraction * (Colors.Length - 1);
        var index = Math.Clamp((int)position, 0, Colors.Length - 2);
        return Color.Lerp(Colors[index], Colors[index + 1], position - index);
    }
}

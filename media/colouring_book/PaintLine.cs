namespace Whale.Media.ColouringBook;

/// <summary>A drip of paint that runs down from a thick stroke, beginning at the point (X, Y).</summary>
public readonly record struct PaintLine(float X, float Y, float Length, float Width, float EndWidth)
{
    public Engine.Line CreateLine(string[] colors)
    {
        var line = new Engine.Line { Width = Width, EndWidth = EndWidth, Colors = [.. colors.Select(Color.Hex)] };
        line.Points.AddRange([new(X, Y), new(X, Y - Length)]);
        return line;
    }
}

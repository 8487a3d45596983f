using System.Runtime.InteropServices;
using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>A line of a pen.</summary>
/// <param name="Colors">From its beginning to its end.</param>
/// <param name="Points">Where the pen was, x and y in turn.</param>
/// <param name="Drips">Paint that ran down from it.</param>
/// <param name="Texture">What <see cref="Textures"/> knows by this name.</param>
public sealed record DrawnLine(float Width, bool IsRound, string[] Colors, float[] Points, PaintLine[] Drips, string Texture = "") : Mark
{
    /// <summary>The line without its points.</summary>
    public Engine.Line Begin() => new()
    {
        Width = Width,
        IsRound = IsRound,
        Colors = [.. Colors.Select(Color.Hex)],
        Texture = Textures.Find(Texture),
    };

    public override void Show(Node node, Shape shape)
    {
        node.Add(Line());
        foreach (var drip in Drips) node.AddChild("PaintLine").Add(drip.Line(Colors));
    }

    public override void Paint(SKCanvas canvas, Shape shape)
    {
        Line().Paint(canvas);
        foreach (var drip in Drips) drip.Line(Colors).Paint(canvas);
    }

    Engine.Line Line()
    {
        var line = Begin();
        var curve = new Curve(line.Points);
        foreach (var point in MemoryMarshal.Cast<float, Vector2>(Points)) curve.Add(point);
        return line;
    }
}

using System.Runtime.InteropServices;
using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>A line that the child has drawn.</summary>
/// <param name="Colors">Colours of the line from its start to its end.</param>
/// <param name="Points">Positions of the pen, as alternating x and y values.</param>
/// <param name="Drips">Drips of paint that run down from the line. A <see cref="PaintLine"/> is such a drip.</param>
/// <param name="Texture">Name of the line's texture in <see cref="Textures"/>.</param>
/// <param name="IsSmooth">Whether the line is curved. Otherwise, straight lines connect the positions of the pen.</param>
public sealed record DrawnLine(
    float Width, bool IsRound, string[] Colors, float[] Points, PaintLine[] Drips, string Texture = "", bool IsSmooth = true) : Mark
{
    /// <summary>Creates a line with this width, colour and texture, but without points.</summary>
    public Engine.Line CreateEmptyLine() => new()
    {
        Width = Width,
        HasRoundEnds = IsRound,
        Colors = [.. Colors.Select(Color.Hex)],
        Texture = Textures.Find(Texture),
    };

    public override void Show(Node node, Shape shape)
    {
        node.Add(CreateLine());
        foreach (var drip in Drips) node.AddChild("PaintLine").Add(drip.CreateLine(Colors));
    }

    public override void Paint(SKCanvas canvas, Shape shape)
    {
        CreateLine().Paint(canvas);
        foreach (var drip in Drips) drip.CreateLine(Colors).Paint(canvas);
    }

    Engine.Line CreateLine()
    {
        var line = CreateEmptyLine();
        var smoother = new Curve(output: line.Points, minGap: 0, IsSmooth); // Positions that were too close haven't been saved.
        foreach (var penPosition in MemoryMarshal.Cast<float, Vector2>(Points)) smoother.Add(penPosition);
        return line;
    }
}

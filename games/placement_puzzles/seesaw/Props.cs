using SkiaSharp;

namespace Whale.PlacementPuzzles.Seesaw;

/// <summary>What the seesaw is made of.</summary>
static class Props
{
    /// <summary>A striped plank with a handle before each seat.</summary>
    public static Art Beam { get; } = Art.Draw(800, 112, canvas =>
    {
        foreach (var x in (ReadOnlySpan<int>)[288, 512]) Shape(canvas, $"M {x - 30} 10 a 8 8 0 0 1 8 -8 h 44 a 8 8 0 0 1 0 16 h -14 v 30 h -16 v -30 h -14 a 8 8 0 0 1 -8 -8", "#4D6C9C");
        Shape(canvas, "M 20 36 H 780 A 20 20 0 0 1 780 76 H 20 A 20 20 0 0 1 20 36", "#D93F4E");
        Shape(canvas, "M 20 36 H 780 A 15 15 0 0 1 780 66 H 20 A 15 15 0 0 1 20 36", "#FF6B5E");
        foreach (var x in (ReadOnlySpan<int>)[60, 180, 300, 420, 540, 660]) Shape(canvas, $"M {x} 36 h 60 l 10 30 h -60 Z", "#FFD23F");
    });

    public static Art Stand { get; } = Art.Draw(200, 150, canvas =>
    {
        Shape(canvas, "M 78 24 A 26 26 0 0 1 122 24 L 190 132 A 12 12 0 0 1 180 150 H 20 A 12 12 0 0 1 10 132 Z", "#2F72D6");
        Shape(canvas, "M 78 24 A 26 26 0 0 1 106 14 L 132 150 H 20 A 12 12 0 0 1 10 132 Z", "#4D96FF");
        Shape(canvas, "M 84 34 a 16 16 0 1 0 32 0 a 16 16 0 1 0 -32 0", "#FFD23F");
    });

    public static Art Lawn { get; } = Art.Draw(400, 60, canvas =>
    {
        Shape(canvas, "M 0 30 A 200 30 0 0 1 400 30 V 60 H 0 Z", "#7FCB5E");
        Shape(canvas, "M 0 42 A 200 30 0 0 1 400 42 V 60 H 0 Z", "#6DBB4E");
    });

    static void Shape(SKCanvas canvas, string outline, string color)
    {
        using var path = SKPath.ParseSvgPathData(outline);
        using var paint = new SKPaint { Color = SKColor.Parse(color), IsAntialias = true };
        canvas.DrawPath(path, paint);
    }
}

using SkiaSharp;

namespace Whale.Vision.Looming;

/// <summary>Pictures in white and grey. The game can colour them red or blue, so that only one eye sees them through the glasses.</summary>
static class Pictures
{
    static readonly SKColor Light = SKColors.White;
    static readonly SKColor Middle = new(0xFFC4C4C4);
    static readonly SKColor Dark = new(0xFF2A2A2A);

    public static Art Star { get; } = Art.Svg(100, 100, """
        <path fill="#FFF" stroke="#FFF" stroke-width="8" stroke-linejoin="round" d="M50 8L62 37L93 39L69 59L77 90L50 73L23 90L31 59L7 39L38 37Z"/>
        """);

    public static Art Ball { get; } = Art.Painted(100, 100, canvas =>
    {
        SKColor[] colors = [Light, new(0xFFD8D8D8), new(0xFF8A8A8A)];
        using var shader = SKShader.CreateRadialGradient(new(42, 38), radius: 62, colors, [0, 0.5f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.DrawCircle(50, 50, 49, paint);
    });

    public static Art UFO { get; } = Art.Painted(200, 130, canvas =>
    {
        Oval(canvas, 100, 50, 48, 46, Middle);
        Oval(canvas, 84, 32, 12, 9, Light);
        Oval(canvas, 100, 92, 60, 32, Middle);
        Oval(canvas, 100, 74, 98, 30, Light);
        for (var x = 36; x <= 164; x += 32) Oval(canvas, x, 84 - MathF.Abs(x - 100) / 8, 9, 8, Dark);
    });

    static void Oval(SKCanvas canvas, float x, float y, float radiusX, float radiusY, SKColor color)
    {
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawOval(x, y, radiusX, radiusY, paint);
    }
}

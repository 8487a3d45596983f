using System.Numerics;
using SkiaSharp;

namespace Whale.Dichoptic.FallingFruit;

/// <summary>The rim of the round place into which the fruit falls.</summary>
public sealed class Bowl : Drawable
{
    public const float Width = 350;

    public static readonly Vector2 Place = new(0, 10);

    public static readonly Art Rim = Art.Draw(100, 100, canvas =>
    {
        using var dashes = SKPathEffect.CreateDash([6.1f, 4.16f], 0);
        using var paint = new SKPaint { Color = new(0xFFDCE6F2), IsAntialias = true, IsStroke = true, StrokeWidth = 3, PathEffect = dashes };
        canvas.DrawCircle(50, 50, 48, paint);
    });

    protected override void Draw(Painter painter) => painter.Draw(Rim, Area);
}

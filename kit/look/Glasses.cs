using SkiaSharp;

namespace Whale.Kit;

/// <summary>Draws the red and blue glasses as the child wears them: blue in front of the left eye, red in front of the right one.</summary>
public static class Glasses
{
    const float Width = 200;
    const float Height = 84;
    const float LensMiddle = 47;

    static readonly SKColor Frame = new(0xFF22385C);
    static readonly SKColor Blue = new(0xFF2F6BFF);
    static readonly SKColor Red = new(0xFFFF3348);
    static readonly SKColor Idle = new(0xFFB9C8DA);

    /// <summary>A text that says which colour belongs to which eye. A picture alone might be mistaken for a mirror image.</summary>
    public const string Explanation = "戴好红蓝眼镜：蓝色在左眼，红色在右眼。";

    /// <summary>Red of this strength looks as bright as full blue. At full strength, red looks almost three times as bright.</summary>
    const float RedStrength = 0.61f;

    /// <summary>
    /// Returns a tint for objects that this eye sees. It dims red, so that objects look equally bright to both eyes.
    /// </summary>
    public static Color Balance(Eye eye) => eye switch
    {
        Eye.Left => Color.White,
        Eye.Right => new(RedStrength, RedStrength, RedStrength),
        _ => new(RedStrength, 1, 1),
    };

    /// <summary>The glasses with translucent lenses, to be drawn over a face.</summary>
    public static Art Worn { get; } = Draw((canvas, center, color) => Lens(canvas, center, color.WithAlpha(150)));

    /// <summary>
    /// Returns a picture of glasses with two eyes behind the lenses. The given eye is open, and the other eye is closed.
    /// </summary>
    public static Art For(Eye eye) => eye == Eye.Left ? LeftEye : RightEye;

    static readonly Art LeftEye = Draw((canvas, center, color) => LensWithEye(canvas, center, color, isOpen: color == Blue));
    static readonly Art RightEye = Draw((canvas, center, color) => LensWithEye(canvas, center, color, isOpen: color == Red));

    static Art Draw(Action<SKCanvas, float, SKColor> drawLens) => Art.Draw(Width, Height, canvas =>
    {
        using var line = new SKPaint { Color = Frame, IsAntialias = true, IsStroke = true, StrokeWidth = 9, StrokeCap = SKStrokeCap.Round };
        canvas.DrawLine(Width / 2 - 8, 30, Width / 2 + 8, 30, line);
        drawLens(canvas, LensMiddle, Blue);
        drawLens(canvas, Width - LensMiddle, Red);
    });

    static void LensWithEye(SKCanvas canvas, float center, SKColor color, bool isOpen)
    {
        Lens(canvas, center, isOpen ? color : Idle);
        using var paint = new SKPaint { Color = isOpen ? SKColors.White : Frame, IsAntialias = true, StrokeWidth = 7, StrokeCap = SKStrokeCap.Round };
        if (!isOpen)
        {
            paint.IsStroke = true;
            canvas.DrawArc(SKRect.Create(center - 19, 24, 38, 26), 20, 140, useCenter: false, paint);
            return;
        }
        canvas.DrawCircle(center, Height / 2, 24, paint);
        paint.Color = Frame;
        canvas.DrawCircle(center, Height / 2, 13, paint);
        paint.Color = SKColors.White;
        canvas.DrawCircle(center + 5, Height / 2 - 5, 4.5f, paint);
    }

    static void Lens(SKCanvas canvas, float center, SKColor color)
    {
        var area = SKRect.Create(center - 40, 5, 80, Height - 10);
        using var paint = new SKPaint { Color = color, IsAntialias = true, StrokeWidth = 9 };
        canvas.DrawRoundRect(area, 30, 30, paint);
        (paint.IsStroke, paint.Color) = (true, Frame);
        canvas.DrawRoundRect(area, 30, 30, paint);
    }
}

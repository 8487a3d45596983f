using SkiaSharp;

namespace Whale.Kit;

/// <summary>Draws the red and blue glasses as the child wears them: blue in front of the left eye, red in front of the right one.</summary>
public static class Glasses
{
    const float Width = 200;
    const float Height = 84;

    /// <summary>Distance of each lens's centre from the side of the picture.</summary>
    const float LensCenter = 47;

    static readonly SKColor FrameColor = new(0xFF22385C);
    static readonly SKColor Blue = new(0xFF2F6BFF);
    static readonly SKColor Red = new(0xFFFF3348);
    static readonly SKColor ClosedEyeColor = new(0xFFB9C8DA);

    /// <summary>
    /// A text that says which colour belongs to which eye, because a picture alone might be mistaken for a mirror image. It also warns of the
    /// display's night mode, which dims the blue pictures of the left eye.
    /// </summary>
    public const string Explanation = "戴好红蓝眼镜：蓝色在左眼，红色在右眼。关掉护眼模式。";

    /// <summary>The glasses with translucent lenses, to be drawn over a face.</summary>
    public static Art OnFace { get; } = Draw((canvas, center, color) => Lens(canvas, center, color.WithAlpha(150)));

    /// <summary>The glasses with two open eyes behind the lenses.</summary>
    public static Art WithOpenEyes { get; } = Draw((canvas, center, lensColor) => LensWithEye(canvas, center, lensColor, isOpen: true));

    /// <summary>
    /// Returns a picture of glasses with two eyes behind the lenses. The given eye is open, and the other eye is closed.
    /// </summary>
    public static Art For(Eye eye) => eye == Eye.Left ? LeftEye : RightEye;

    // Only the eye behind the lens of this colour is open.
    static readonly Art LeftEye = Draw((canvas, center, lensColor) => LensWithEye(canvas, center, lensColor, isOpen: lensColor == Blue));
    static readonly Art RightEye = Draw((canvas, center, lensColor) => LensWithEye(canvas, center, lensColor, isOpen: lensColor == Red));

    static Art Draw(Action<SKCanvas, float, SKColor> drawLens) => Art.Painted(Width, Height, canvas =>
    {
        using var bridge = new SKPaint { Color = FrameColor, IsAntialias = true, IsStroke = true, StrokeWidth = 9, StrokeCap = SKStrokeCap.Round };
        canvas.DrawLine(Width / 2 - 8, 30, Width / 2 + 8, 30, bridge);
        drawLens(canvas, LensCenter, Blue);
        drawLens(canvas, Width - LensCenter, Red);
    });

    static void LensWithEye(SKCanvas canvas, float center, SKColor color, bool isOpen)
    {
        Lens(canvas, center, isOpen ? color : ClosedEyeColor);
        if (isOpen) OpenEye(canvas, center);
        else ClosedEye(canvas, center);
    }

    static void OpenEye(SKCanvas canvas, float center)
    {
        using var white = new SKPaint { Color = SKColors.White, IsAntialias = true };
        using var pupil = new SKPaint { Color = FrameColor, IsAntialias = true };
        canvas.DrawCircle(center, Height / 2, 24, white);
        canvas.DrawCircle(center, Height / 2, 13, pupil);
        canvas.DrawCircle(center + 5, Height / 2 - 5, 4.5f, white);
    }

    static void ClosedEye(SKCanvas canvas, float center)
    {
        using var lid = new SKPaint { Color = FrameColor, IsAntialias = true, IsStroke = true, StrokeWidth = 7, StrokeCap = SKStrokeCap.Round };
        canvas.DrawArc(SKRect.Create(center - 19, 24, 38, 26), 20, 140, useCenter: false, lid);
    }

    static void Lens(SKCanvas canvas, float center, SKColor color)
    {
        var area = SKRect.Create(center - 40, 5, 80, Height - 10);
        using var glass = new SKPaint { Color = color, IsAntialias = true };
        using var frame = new SKPaint { Color = FrameColor, IsAntialias = true, IsStroke = true, StrokeWidth = 9 };
        canvas.DrawRoundRect(area, 30, 30, glass);
        canvas.DrawRoundRect(area, 30, 30, frame);
    }
}

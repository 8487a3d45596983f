using SkiaSharp;

namespace Whale.Vision.Following;

/// <summary>A face that shows what the child should do: keep the head still, and move or close the eyes.</summary>
sealed class Face : Drawable
{
    static readonly Color LineColor = Color.Hex("#5A3A22");

    static readonly Art Smile = Curve(sagging: 24);
    static readonly Art Frown = Curve(sagging: -24);
    static readonly Art ClosedLid = Curve(sagging: 30);

    /// <summary>Direction of the gaze, from (-1, -1) at the lower left to (1, 1) at the upper right.</summary>
    public Vector2 GazeDirection { get; set; }

    public Color Skin { get; set; } = Color.Hex("#FFCB45");

    public bool IsAsleep { get; init; }

    public bool IsSorry { get; set; }

    /// <param name="sagging">How far the middle of the curve is below its ends. Negative if the middle is higher.</param>
    static Art Curve(float sagging) => Art.Painted(100, 50, canvas =>
    {
        using var paint = new SKPaint
        {
            Color = SKColors.White,
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 11,
            StrokeCap = SKStrokeCap.Round,
        };
        var endY = sagging > 0 ? 12 : 38;
        // The curve sags only half as far as its control point.
        var controlY = endY + sagging * 2;
        using var path = SKPath.ParseSvgPathData($"M 10 {endY} Q 50 {controlY} 90 {endY}");
        canvas.DrawPath(path, paint);
    });

    protected override void Draw(Painter painter)
    {
        var size = Area.Size.Y;
        painter.RoundedRect(Area.Moved(new(0, -size * 0.04f)), radius: size, Theme.DarkerShade(Skin));
        painter.RoundedRect(Area, radius: size, Skin);

        var mouth = Rect.Around(Area.Center - new Vector2(0, size * 0.26f), new Vector2(0.34f, 0.17f) * size);
        painter.Draw(IsSorry ? Frown : Smile, mouth, color: LineColor);
        DrawEye(painter, Area.Center + new Vector2(-0.2f, 0.08f) * size, size * 0.35f);
        DrawEye(painter, Area.Center + new Vector2(0.2f, 0.08f) * size, size * 0.35f);
    }

    void DrawEye(Painter painter, Vector2 center, float size)
    {
        if (IsAsleep)
        {
            painter.Draw(ClosedLid, Rect.Around(center, new Vector2(0.9f, 0.45f) * size), color: LineColor);
            return;
        }
        painter.Circle(center, size, Theme.White);
        var pupil = center + GazeDirection * size * 0.24f;
        painter.Circle(pupil, size * 0.52f, LineColor);
        painter.Circle(pupil + new Vector2(0.1f) * size, size * 0.16f, Theme.White);
    }
}

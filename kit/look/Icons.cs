using SkiaSharp;

namespace Whale.Kit;

/// <summary>White icons for buttons, with thick, round lines.</summary>
public static class Icons
{
    const float Thickness = 15;

    public static Art Left { get; } = Icon("M 60 20 L 32 50 L 60 80");
    public static Art Right { get; } = Icon("M 40 20 L 68 50 L 40 80");
    public static Art Up { get; } = Icon("M 20 62 L 50 34 L 80 62");
    public static Art Down { get; } = Icon("M 20 38 L 50 66 L 80 38");
    public static Art Play { get; } = Icon("M 36 26 L 70 50 L 36 74 Z", isFilled: true);

    /// <summary>Icon for starting again from the beginning.</summary>
    public static Art First { get; } = Icon("M 28 26 V 74 M 74 26 L 46 50 L 74 74 Z", isFilled: true);

    /// <summary>Icon for skipping a level.</summary>
    public static Art Skip { get; } = Icon("M 26 26 L 54 50 L 26 74 Z M 72 26 V 74", isFilled: true);

    /// <summary>Icon for the list of all levels.</summary>
    public static Art Levels { get; } = Icon("M 22 22 H 38 V 38 H 22 Z M 62 22 H 78 V 38 H 62 Z M 22 62 H 38 V 78 H 22 Z M 62 62 H 78 V 78 H 62 Z", isFilled: true);

    public static Art Pause { get; } = Icon("M 34 26 V 74 M 66 26 V 74");
    public static Art Again { get; } = Icon("M 74 34 A 30 30 0 1 0 80 56 M 78 14 V 36 H 56");
    public static Art Undo { get; } = Icon("M 36 18 L 16 38 L 36 58 M 18 38 H 58 A 22 22 0 1 1 58 82 H 40");
    public static Art Redo { get; } = Icon("M 64 18 L 84 38 L 64 58 M 82 38 H 42 A 22 22 0 1 0 42 82 H 60");
    public static Art Check { get; } = Icon("M 20 54 L 42 74 L 80 28");
    public static Art Cross { get; } = Icon("M 26 26 L 74 74 M 74 26 L 26 74");
    public static Art Plus { get; } = Icon("M 50 20 V 80 M 20 50 H 80");
    public static Art Minus { get; } = Icon("M 20 50 H 80");

    /// <summary>Returns the arrow key that belongs to an arrow icon, or null for any other icon.</summary>
    internal static Key? KeyOf(Art icon)
    {
        if (icon == Left) return Key.Left;
        if (icon == Right) return Key.Right;
        if (icon == Up) return Key.Up;
        if (icon == Down) return Key.Down;
        return null;
    }

    /// <summary>Creates an icon from an SVG path with coordinates from 0 to 100. Buttons can tint the icon like their text.</summary>
    static Art Icon(string path, bool isFilled = false) => Art.Painted(100, 100, canvas =>
    {
        using var shape = SKPath.ParseSvgPathData(path);
        using var paint = new SKPaint
        {
            Color = SKColors.White,
            IsAntialias = true,
            StrokeWidth = Thickness,
            StrokeCap = SKStrokeCap.Round,
            StrokeJoin = SKStrokeJoin.Round,
            Style = isFilled ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Stroke,
        };
        canvas.DrawPath(shape, paint);
    }, isIcon: true);
}

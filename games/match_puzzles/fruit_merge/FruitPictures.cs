using SkiaSharp;

namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>
/// Fruit as round as the bodies that roll in the box, each with a face. The body has a radius of 100 around (0, 0); leaves and
/// stems stand out from it.
/// </summary>
static class FruitPictures
{
    const float Size = 280;

    /// <summary>How much wider the picture is than the fruit's round body.</summary>
    public const float Margin = Size / 200;

    const string Stem = "#8A5A36";
    const string Green = "#5DB443";
    const string DarkGreen = "#3B8F3A";
    const string Leaf = "M 0 -92 C 8 -128 44 -134 66 -118 C 54 -92 24 -84 0 -92 Z";

    public static readonly Art Grape = Paint(canvas =>
    {
        Line(canvas, "M 0 -92 C 0 -104 4 -112 10 -120", Stem, 11);
        Body(canvas, "#9C5BD6", "#7A3DB5");
        Face(canvas);
    });

    public static readonly Art Cherry = Paint(canvas =>
    {
        Line(canvas, "M 0 -86 C 4 -108 16 -122 34 -132", DarkGreen, 10);
        Body(canvas, "#EE3A78", "#C4215C");
        Fill(canvas, "M -22 -88 C -8 -78 8 -78 22 -88 C 8 -96 -8 -96 -22 -88 Z", "#A3164A");
        Face(canvas);
    });

    public static readonly Art Orange = Paint(canvas =>
    {
        Body(canvas, "#FF9D33", "#EE7F17");
        foreach (var (x, y) in new[] { (-66, 30), (-44, 62), (-72, 0), (66, 34), (46, 64), (74, 2), (0, 78) })
            Dot(canvas, x, y, 5, "#EE7F17");
        Fill(canvas, Leaf, Green);
        Dot(canvas, 0, -90, 10, DarkGreen);
        Face(canvas);
    });

    public static readonly Art Lemon = Paint(canvas =>
    {
        Oval(canvas, -96, 0, 22, 26, "#F2BC22");
        Oval(canvas, 96, 0, 22, 26, "#F2BC22");
        Body(canvas, "#FFE04A", "#F2BC22");
        Face(canvas);
    });

    public static readonly Art Kiwi = Paint(canvas =>
    {
        Dot(canvas, 0, 0, 100, "#8B6238");
        Dot(canvas, 0, 0, 89, "#9BD043");
        Dot(canvas, 0, 0, 66, "#B4DE62");
        Dot(canvas, 0, 0, 46, "#F2F7D2");
        Seeds(canvas, 13, 66, "#3A3324");
        Face(canvas, scale: 0.82f);
    });

    public static readonly Art Tomato = Paint(canvas =>
    {
        Body(canvas, "#F6503F", "#D2332B");
        Line(canvas, "M 0 -88 C 0 -102 4 -112 12 -122", DarkGreen, 11);
        Fill(canvas, "M 0 -100 L 14 -86 L 52 -88 L 26 -70 L 34 -44 L 4 -64 L -26 -46 L -22 -70 L -52 -84 L -14 -86 Z", Green);
        Face(canvas);
    });

    public static readonly Art Peach = Paint(canvas =>
    {
        Body(canvas, "#FFB391", "#FF8F78");
        Line(canvas, "M 2 -96 C -26 -78 -30 -52 -22 -34", "#FF8F78", 8);
        Fill(canvas, Leaf, Green);
        Fill(canvas, "M 0 -92 C -8 -122 -40 -128 -58 -114 C -48 -92 -22 -84 0 -92 Z", DarkGreen);
        Face(canvas);
    });

    public static readonly Art Pineapple = Paint(canvas =>
    {
        Fill(canvas, "M -34 -86 C -52 -104 -52 -118 -46 -128 C -32 -124 -22 -114 -18 -104 C -18 -122 -8 -134 0 -138 "
            + "C 8 -134 18 -122 18 -104 C 22 -114 32 -124 46 -128 C 52 -118 52 -104 34 -86 Z", Green);
        Fill(canvas, "M -14 -88 C -18 -108 -8 -126 0 -138 C 8 -126 18 -108 14 -88 Z", DarkGreen);
        Body(canvas, "#FFC93C", "#F0A42A", inside: () =>
        {
            for (var x = -240; x <= 240; x += 44) Line(canvas, $"M {x - 75} 120 L {x + 75} -120 L {x + 225} 120", "#F0A42A", 6);
        });
        Face(canvas);
    });

    public static readonly Art Coconut = Paint(canvas =>
    {
        Dot(canvas, 0, 0, 100, "#7B4B33");
        for (var angle = 0; angle < 360; angle += 20)
        {
            canvas.Save();
            canvas.RotateDegrees(angle + angle % 3 * 4);
            Line(canvas, "M 0 -96 L 8 -86", "#A36F4E", 5);
            canvas.Restore();
        }
        Dot(canvas, 0, 0, 84, "#E3DCD2");
        Dot(canvas, -3, -4, 79, "#FFFDF7");
        Face(canvas);
    });

    public static readonly Art HalfWatermelon = Paint(canvas =>
    {
        Dot(canvas, 0, 0, 100, "#2F9A4B");
        Dot(canvas, 0, 0, 91, "#DDF3B5");
        Dot(canvas, 0, 0, 83, "#FF5D66");
        Seeds(canvas, 11, 66, "#4A1F2C");
        Face(canvas);
    });

    public static readonly Art Watermelon = Paint(canvas =>
    {
        Line(canvas, "M 0 -92 C -2 -108 8 -118 22 -118", DarkGreen, 12);
        Body(canvas, "#5CC455", "#41A848", inside: () =>
        {
            foreach (var x in new[] { -88, -50, 50, 88 })
                Line(canvas, $"M 0 -104 C {x} -70 {x * 1.3f} -30 {x * 1.15f} 0 C {x * 1.3f} 30 {x} 70 0 104", "#2B8F43", 17);
        });
        Face(canvas, scale: 1.1f);
    });

    // ---- How they are drawn ----

    static Art Paint(Action<SKCanvas> paint) => Art.Draw(Size, Size, canvas =>
    {
        canvas.Translate(Size / 2, Size / 2);
        paint(canvas);
    });

    /// <summary>A ball with light from the upper left.</summary>
    static void Body(SKCanvas canvas, string color, string shade, Action? inside = null)
    {
        using var edge = new SKPathBuilder();
        edge.AddCircle(0, 0, 100);
        using var body = edge.Detach();
        Dot(canvas, 0, 0, 100, shade);
        canvas.Save();
        canvas.ClipPath(body, antialias: true);
        Dot(canvas, -10, -14, 100, color);
        inside?.Invoke();
        canvas.Restore();
        canvas.Save();
        canvas.RotateDegrees(-42);
        Oval(canvas, 0, -76, 25, 10, "#66FFFFFF");
        canvas.Restore();
    }

    static void Face(SKCanvas canvas, float scale = 1)
    {
        canvas.Save();
        canvas.Scale(scale);
        foreach (var side in new[] { -1, 1 })
        {
            Oval(canvas, side * 34, 2, 10, 13, "#3B2233");
            Dot(canvas, side * 34 - 3, -4, 4, "#FFFFFF");
            Oval(canvas, side * 52, 24, 12, 8, "#99FF8FA6");
        }
        Line(canvas, "M -14 18 C -8 32 8 32 14 18", "#3B2233", 7);
        canvas.Restore();
    }

    static void Seeds(SKCanvas canvas, int count, float radius, string color)
    {
        for (var i = 0; i < count; i++)
        {
            canvas.Save();
            canvas.RotateDegrees((i + 0.5f) * 360 / count);
            Oval(canvas, 0, -radius, 4.5f, 8, color);
            canvas.Restore();
        }
    }

    static void Dot(SKCanvas canvas, float x, float y, float radius, string color) => Oval(canvas, x, y, radius, radius, color);

    static void Oval(SKCanvas canvas, float x, float y, float width, float height, string color)
    {
        using var paint = new SKPaint { Color = SKColor.Parse(color), IsAntialias = true };
        canvas.DrawOval(x, y, width, height, paint);
    }

    static void Fill(SKCanvas canvas, string path, string color)
    {
        using var shape = SKPath.ParseSvgPathData(path);
        using var paint = new SKPaint { Color = SKColor.Parse(color), IsAntialias = true };
        canvas.DrawPath(shape, paint);
    }

    static void Line(SKCanvas canvas, string path, string color, float width)
    {
        using var shape = SKPath.ParseSvgPathData(path);
        using var paint = new SKPaint { Color = SKColor.Parse(color), IsAntialias = true, Style = SKPaintStyle.Stroke };
        (paint.StrokeWidth, paint.StrokeCap, paint.StrokeJoin) = (width, SKStrokeCap.Round, SKStrokeJoin.Round);
        canvas.DrawPath(shape, paint);
    }
}

using System.Numerics;
using SkiaSharp;

namespace Whale.Runners.HillBike;

/// <summary>What the rider is drawn of, on the bike and off it.</summary>
static class Panda
{
    public static readonly Color Fur = Color.Hex("#2B2F45");
    public static readonly Color Shirt = Color.Hex("#4D96FF");

    static readonly Art Face = Art.Icon("panda");

    static readonly Art Helmet = Art.Draw(120, 80, canvas =>
    {
        Fill("M 8 66 Q 4 6 58 4 Q 108 4 110 58 Q 60 44 8 66 Z", 0xFFFF3B5C);
        Fill("M 44 6 Q 58 2 72 6 L 76 51 Q 56 50 40 55 Z", 0xFFFFFFFF);
        Fill("M 100 44 Q 118 48 120 62 Q 88 52 66 53 Q 84 44 100 44 Z", 0xFFC9214A);

        void Fill(string path, uint color)
        {
            using var shape = SKPath.ParseSvgPathData(path);
            using var paint = new SKPaint { Color = new(color), IsAntialias = true };
            canvas.DrawPath(shape, paint);
        }
    });

    public static void DrawHead(Painter painter, Vector2 at)
    {
        painter.Draw(Face, Rect.Around(at, new(0.95f)));
        painter.Draw(Helmet, Rect.Around(at + new Vector2(0.03f, 0.24f), new(1.08f, 0.72f)));
    }

    public static void DrawLimb(Painter painter, Color color, float width, params ReadOnlySpan<Vector2> joints)
    {
        Span<LinePoint> line = stackalloc LinePoint[joints.Length];
        for (var i = 0; i < joints.Length; i++) line[i] = new(new(joints[i], 0), width, color);
        painter.Line(line);
    }
}

using System.Numerics;
using SkiaSharp;

namespace Whale.Runners.HillBike;

/// <summary>The bike without its wheels, to which the fork and the swing arm reach wherever they are.</summary>
public sealed class Machine : Drawable
{
    static readonly Color Steel = Color.Hex("#C9D6E4");
    static readonly Color Iron = Color.Hex("#4B5A73");

    static readonly Vector2 Joint = new(-0.1f, 0.12f);
    static readonly Vector2 Head = new(0.46f, 0.92f);

    /// <summary>A hundred points are one unit; the axles lie 120 below its upper edge.</summary>
    static readonly Art Body = Art.Draw(200, 130, canvas =>
    {
        Fill("M 66 104 Q 62 74 84 70 L 128 66 Q 136 92 120 108 Q 94 118 66 104 Z", 0xFF4B5A73); // engine
        Fill("M 78 86 H 118 M 80 95 H 116 M 82 104 H 110", 0xFF7C8DA8, stroke: 4);
        Fill("M 6 48 L 58 40 L 92 46 L 88 58 L 40 60 Z", 0xFF2B3650); // seat
        Fill("M 2 52 Q 22 62 50 60 L 80 84 L 66 92 L 40 70 L 8 62 Z", 0xFFFF7A58); // tail
        Fill("M 78 44 Q 108 26 142 34 L 134 64 Q 104 80 82 66 Z", 0xFFFF7A58); // tank
        Fill("M 96 50 Q 112 40 130 42 L 127 54 Q 110 62 97 58 Z", 0xFFFFD23F);
        Fill("M 140 24 L 146 52", 0xFF4B5A73, stroke: 9);
        Fill("M 150 70 Q 178 58 196 78 Q 174 72 152 80 Z", 0xFFFF7A58); // fender
        Fill("M 138 26 L 152 18", 0xFF2B3650, stroke: 8);

        void Fill(string path, uint color, float stroke = 0)
        {
            using var shape = SKPath.ParseSvgPathData(path);
            using var paint = new SKPaint { Color = new(color), IsAntialias = true, StrokeCap = SKStrokeCap.Round, IsStroke = stroke > 0, StrokeWidth = stroke };
            canvas.DrawPath(shape, paint);
        }
    });

    public static readonly Art Wheel = Art.Draw(100, 100, canvas =>
    {
        using var paint = new SKPaint { IsAntialias = true, Color = new(0xFF2B3650) };
        for (var i = 0; i < 16; i++)
        {
            canvas.DrawRoundRect(44, 0, 12, 14, 3, 3, paint);
            canvas.RotateDegrees(22.5f, 50, 50);
        }
        canvas.DrawCircle(50, 50, 46, paint);
        paint.Color = new(0xFFEAF1F8);
        canvas.DrawCircle(50, 50, 30, paint);
        paint.Color = new(0xFF9FD3F2);
        canvas.DrawCircle(50, 50, 25, paint);
        (paint.Color, paint.StrokeWidth) = (new(0xFFEAF1F8), 4);
        for (var i = 0; i < 4; i++)
        {
            canvas.DrawLine(50, 22, 50, 78, paint);
            canvas.RotateDegrees(45, 50, 50);
        }
        paint.Color = new(0xFFFFB02E);
        canvas.DrawCircle(50, 50, 10, paint);
    });

    public required Node backWheel, forwardWheel;

    protected override void Draw(Painter painter)
    {
        DrawRod(painter, Joint, backWheel.LocalPosition2D, 0.13f, Iron);
        DrawRod(painter, Head, forwardWheel.LocalPosition2D, 0.09f, Steel);
        DrawRod(painter, Head, Vector2.Lerp(Head, forwardWheel.LocalPosition2D, 0.5f), 0.14f, Iron);
        painter.Draw(Body, new Rect(new(-1, -0.1f), new(1, 1.2f)));
    }

    static void DrawRod(Painter painter, Vector2 from, Vector2 to, float width, Color color) =>
        painter.Line([new(new(from, 0), width, color), new(new(to, 0), width, color)]);
}

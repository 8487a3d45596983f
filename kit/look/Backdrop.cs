using System.Numerics;
using SkiaSharp;

namespace Whale.Kit;

/// <summary>Draws a scenery behind everything, out to the edges of the window.</summary>
public sealed class Backdrop : Drawable
{
    const int Flecks = 18;
    const float HillWidth = 1400;
    const float HillHeight = 160;

    static readonly Art Hills = Art.Draw(HillWidth, HillHeight, PaintHills);

    public Scenery Scenery { get; set; } = Scenery.Sea;

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        painter.Fade(window, Scenery.High, Scenery.Low);
        if (Scenery.Flecks.A > 0) DrawFlecks(painter, window);
        DrawHills(painter, window, Scenery.Far, top: -290, speed: 8);
        DrawHills(painter, window, Scenery.Near, top: -390, speed: -5);
    }

    /// <summary>Scatters them by fixed numbers, so that a picture of a scene is always the same.</summary>
    void DrawFlecks(Painter painter, Rect window)
    {
        var room = window.Size + Scenery.FleckSize * 2;
        for (var i = 0; i < Flecks; i++)
        {
            var start = new Vector2(i * 0.618f % 1, i * 0.367f % 1) * room + Scenery.Drift * (1 + i % 3) * (float)Time.RealNow;
            var at = new Vector2(start.X - MathF.Floor(start.X / room.X) * room.X, start.Y - MathF.Floor(start.Y / room.Y) * room.Y);
            var size = Scenery.FleckSize * (0.25f + i * 0.45f % 0.75f);
            painter.Plate(Rect.Around(window.Min - Scenery.FleckSize + at, size), size.Y / 2, Scenery.Flecks);
        }
    }

    void DrawHills(Painter painter, Rect window, Color color, float top, float speed)
    {
        var shift = speed * (float)Time.RealNow % HillWidth;
        for (var x = window.Min.X - HillWidth + (shift + HillWidth) % HillWidth; x < window.Max.X; x += HillWidth)
            painter.Draw(Hills, new Rect(new(x, top - HillHeight), new(x + HillWidth + 1, top)), color: color);
        painter.Fill(new Rect(window.Min, new(window.Max.X, top - HillHeight)), color);
    }

    static void PaintHills(SKCanvas canvas)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(0, HillHeight);
        for (var x = 0; x <= HillWidth; x += 10)
        {
            var turn = x / HillWidth * MathF.Tau;
            path.LineTo(x, HillHeight * (0.5f - 0.3f * MathF.Sin(turn) - 0.18f * MathF.Sin(turn * 2 + 1)));
        }
        path.LineTo(HillWidth, HillHeight);
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.DrawPath(path.Detach(), paint);
    }
}

using System.Numerics;
using SkiaSharp;

namespace Whale.Kit;

/// <summary>
/// Draws a scenery behind everything, out to the edges of the window. When a camera of the flat world moves on, it passes by: the
/// farther things are, the slower.
/// </summary>
public sealed class Backdrop : Drawable
{
    const int Count = 18;
    const float HillWidth = 1400;
    const float HillHeight = 160;

    static readonly Art Hills = Art.Draw(HillWidth, HillHeight, PaintHills);
    static readonly Art Cloud = Art.Draw(100, 50, PaintCloud);

    Camera? camera;

    public Scenery Scenery { get; set; } = Scenery.Sea;

    /// <summary>How far the camera has gone, in screen points.</summary>
    float Way => camera && camera.IsFlat ? camera.Node.Position.X * Screen.Size.Y / 2 / camera.HalfHeight : 0;

    protected override void OnStart() => camera = World.Find<Camera>();

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        painter.Fade(window, Scenery.High, Scenery.Low);
        if (Scenery.Flecks != Flecks.None) DrawFlecks(painter, window);
        DrawHills(painter, window, Scenery.Far, top: Scenery.Rise - 290, speed: 8, nearness: 0.08f);
        DrawHills(painter, window, Scenery.Near, top: Scenery.Rise - 390, speed: -5, nearness: 0.2f);
    }

    /// <summary>Scatters them by fixed numbers, so that a picture of a scene is always the same.</summary>
    void DrawFlecks(Painter painter, Rect window)
    {
        var room = window.Size + new Vector2(Scenery.FleckSize * 2);
        for (var i = 0; i < Count; i++)
        {
            var at = new Vector2(i * 0.618f % 1, i * 0.367f % 1) * room + Scenery.Drift * (1 + i % 3) * (float)Time.Now;
            at.X -= Way * 0.02f * (1 + i % 3);
            at -= new Vector2(MathF.Floor(at.X / room.X), MathF.Floor(at.Y / room.Y)) * room;
            DrawFleck(painter, window.Min - new Vector2(Scenery.FleckSize) + at, Scenery.FleckSize * (0.25f + i * 0.45f % 0.75f));
        }
    }

    void DrawFleck(Painter painter, Vector2 at, float size)
    {
        var place = Rect.Around(at, new(size));
        switch (Scenery.Flecks)
        {
            case Flecks.Bubbles:
                painter.Plate(place, size, Theme.White.WithAlpha(0.2f));
                break;
            case Flecks.Stars:
                painter.Plate(place, size, Theme.Yellow.WithAlpha(0.8f));
                break;
            case Flecks.Clouds when at.Y > 0:
                painter.Draw(Cloud, Rect.Around(at, new(size, size / 2)), color: Theme.White.WithAlpha(0.8f));
                break;
        }
    }

    /// <param name="speed">Of their own: slow waves of the ground.</param>
    void DrawHills(Painter painter, Rect window, Color color, float top, float speed, float nearness)
    {
        if (color.A == 0) return;
        var shift = (speed * (float)Time.Now - Way * nearness) % HillWidth;
        for (var x = window.Min.X - HillWidth + (shift + HillWidth) % HillWidth; x < window.Max.X; x += HillWidth)
            painter.Draw(Hills, new Rect(new(x, top - HillHeight), new(x + HillWidth + 1, top)), color: color);
        painter.Fill(new Rect(window.Min, new(window.Max.X, top - HillHeight)), color);
    }

    static void PaintCloud(SKCanvas canvas)
    {
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.DrawRoundRect(0, 24, 100, 26, 13, 13, paint);
        canvas.DrawCircle(36, 24, 20, paint);
        canvas.DrawCircle(64, 28, 17, paint);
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

using SkiaSharp;

namespace Whale.Kit;

/// <summary>
/// Draws the scenery behind a game. When a 2D camera moves sideways or up, the scenery shifts with a parallax effect: distant parts move
/// less.
/// </summary>
public sealed class Backdrop : Drawable
{
    const int Count = 18;
    const float HillWidth = 1400;
    const float HillHeight = 160;

    static readonly Art Hills = Art.Draw(HillWidth, HillHeight, PaintHills);
    static readonly Art Cloud = Art.Draw(100, 50, PaintCloud);

    Camera? camera;
    float firstHeight;

    public Scenery Scenery { get; set; } = Scenery.Sea;

    /// <summary>Horizontal and vertical scroll offset of the camera, in screen points.</summary>
    Vector2 Offset
    {
        get
        {
            if (!camera || camera.IsPerspective) return default;
            var (at, scale) = (camera.Node.Position, Screen.Size.Y / 2 / camera.HalfHeight);
            return new Vector2(at.X, MathF.Max(0, at.Y - firstHeight)) * scale;
        }
    }

    protected override void OnStart()
    {
        camera = World.Find<Camera>();
        if (camera) firstHeight = camera.Node.Position.Y;
    }

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        painter.Gradient(window, Scenery.TopColor, Scenery.BottomColor);
        if (Scenery.FloatingObjects != FloatingObjects.None) DrawFloatingObjects(painter, window);
        DrawHills(painter, window, Scenery.FarHillColor, top: Scenery.HillRise - 290, speed: 8, nearness: 0.08f);
        DrawHills(painter, window, Scenery.NearHillColor, top: Scenery.HillRise - 390, speed: -5, nearness: 0.2f);
    }

    /// <summary>
    /// Draws bubbles, clouds or stars at fixed positions that look random. Screenshots of the same scene are therefore identical.
    /// </summary>
    void DrawFloatingObjects(Painter painter, Rect window)
    {
        var (direction, room) = (Offset, window.Size + new Vector2(Scenery.FloatingObjectSize * 2));
        for (var i = 0; i < Count; i++)
        {
            var at = new Vector2(i * 0.618f % 1, i * 0.367f % 1) * room + Scenery.Drift * (1 + i % 3) * (float)Time.Now;
            at -= direction * 0.02f * (1 + i % 3);
            at -= new Vector2(MathF.Floor(at.X / room.X), MathF.Floor(at.Y / room.Y)) * room;
            DrawFloatingObject(painter, window.Min - new Vector2(Scenery.FloatingObjectSize) + at, Scenery.FloatingObjectSize * (0.25f + i * 0.45f % 0.75f));
        }
    }

    void DrawFloatingObject(Painter painter, Vector2 at, float size)
    {
        var area = Rect.Around(at, new(size));
        switch (Scenery.FloatingObjects)
        {
            case FloatingObjects.Bubbles:
                painter.RoundedRect(area, size, Theme.White.WithAlpha(0.2f));
                break;
            case FloatingObjects.Stars:
                painter.RoundedRect(area, size, Theme.Yellow.WithAlpha(Scenery.StarOpacity));
                break;
            case FloatingObjects.Clouds:
                var height = at.Y + Offset.Y * 0.08f; // Height above the distant hills.
                painter.Draw(Cloud, Rect.Around(at, new(size, size / 2)), color: Theme.White.WithAlpha(Math.Clamp(height / 40, 0, 0.8f)));
                break;
        }
    }

    /// <param name="speed">Speed at which the hills move by themselves, in screen points per second.</param>
    void DrawHills(Painter painter, Rect window, Color color, float top, float speed, float nearness)
    {
        if (color.A == 0) return;
        var direction = Offset * nearness;
        top -= direction.Y;
        if (top < window.Min.Y) return;
        var shift = (speed * (float)Time.Now - direction.X) % HillWidth;
        for (var x = window.Min.X - HillWidth + (shift + HillWidth) % HillWidth; x < window.Max.X; x += HillWidth)
            painter.Draw(Hills, new Rect(new(x, top - HillHeight), new(x + HillWidth + 1, top)), color: color);
        if (top - HillHeight > window.Min.Y) painter.Fill(new Rect(window.Min, new(window.Max.X, top - HillHeight)), color);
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

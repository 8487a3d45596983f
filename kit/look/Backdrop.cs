using SkiaSharp;

namespace Whale.Kit;

/// <summary>
/// Draws the scenery behind a game. When a 2D camera moves sideways or up, the scenery shifts with a parallax effect: distant parts move
/// less.
/// </summary>
public sealed class Backdrop : Drawable
{
    const int FloatingObjectCount = 18;
    const float HillWidth = 1400;
    const float HillHeight = 160;

    // Y coordinates of the highest possible hilltops, in screen points from the middle of the screen. The scenery can raise them.
    const float FarHillTop = -290;
    const float NearHillTop = -390;

    /// <summary>Distance by which the distant hills shift, as a fraction of the camera's movement.</summary>
    const float FarHillShift = 0.08f;

    static readonly Art Hills = Art.Painted(HillWidth, HillHeight, PaintHills);
    static readonly Art Cloud = Art.Painted(100, 50, PaintCloud);

    Camera? camera;

    /// <summary>Height of the camera when the scene opened. The scenery only shifts above this height.</summary>
    float startHeight;

    public Scenery Scenery { get; set; } = Scenery.Sea;

    /// <summary>Horizontal and vertical scroll offset of the camera, in screen points.</summary>
    Vector2 Offset
    {
        get
        {
            if (!camera || camera.IsPerspective) return default;
            var position = camera.Node.Position;
            var pointsPerUnit = Screen.Size.Y / 2 / camera.HalfHeight;
            return new Vector2(position.X, MathF.Max(0, position.Y - startHeight)) * pointsPerUnit;
        }
    }

    protected override void OnStart()
    {
        camera = World.Find<Camera>();
        if (camera) startHeight = camera.Node.Position.Y;
    }

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        painter.Gradient(window, Scenery.TopColor, Scenery.BottomColor);
        if (Scenery.FloatingObjects != FloatingObjects.None) DrawFloatingObjects(painter, window);
        DrawHills(painter, window, Scenery.FarHillColor, top: FarHillTop + Scenery.HillRise, speed: 8, FarHillShift);
        DrawHills(painter, window, Scenery.NearHillColor, top: NearHillTop + Scenery.HillRise, speed: -5, shiftFraction: 0.2f);
    }

    /// <summary>
    /// Draws bubbles, clouds or stars at fixed positions that look random. Screenshots of the same scene are therefore identical.
    /// </summary>
    void DrawFloatingObjects(Painter painter, Rect window)
    {
        // The objects leave and enter this area, which is larger than the window, so that they don't appear suddenly.
        var areaSize = window.Size + new Vector2(Scenery.FloatingObjectSize * 2);
        var areaCorner = window.Min - new Vector2(Scenery.FloatingObjectSize);
        for (var i = 0; i < FloatingObjectCount; i++)
        {
            var nearness = 1 + i % 3;
            // The fractional parts of these multiples spread the objects evenly over the area, without a visible pattern.
            var startFractionX = i * 0.618f % 1;
            var startFractionY = i * 0.367f % 1;
            var startFraction = new Vector2(startFractionX, startFractionY);
            var drift = Scenery.Drift * nearness * Time.AnimationNow;
            var parallaxShift = Offset * 0.02f * nearness;
            var position = startFraction * areaSize + drift - parallaxShift;
            // An object that leaves the area on one side enters it again on the other.
            var widthsToTheRight = MathF.Floor(position.X / areaSize.X);
            var heightsUp = MathF.Floor(position.Y / areaSize.Y);
            position -= new Vector2(widthsToTheRight, heightsUp) * areaSize;
            var sizeFraction = 0.25f + (i * 0.45f) % 0.75f; // from 0.25 to 1
            var size = Scenery.FloatingObjectSize * sizeFraction;
            DrawFloatingObject(painter, areaCorner + position, size);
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
                // Clouds are only visible above this height. At first, it is the middle of the screen. When the camera rises, it sinks together
                // with the distant hills.
                var lowestY = -Offset.Y * FarHillShift;
                var opacity = Math.Clamp((at.Y - lowestY) / 40, 0, 0.8f);
                painter.Draw(Cloud, Rect.Around(at, new(size, size / 2)), color: Theme.White.WithAlpha(opacity));
                break;
        }
    }

    /// <param name="speed">Speed at which the hills move by themselves, in screen points per second.</param>
    /// <param name="shiftFraction">Distance by which the hills shift, as a fraction of the camera's movement.</param>
    void DrawHills(Painter painter, Rect window, Color color, float top, float speed, float shiftFraction)
    {
        if (color.A == 0) return;
        var offset = Offset * shiftFraction;
        var shiftedTop = top - offset.Y;
        if (shiftedTop < window.Min.Y) return;

        // Repeats the picture of the hills from the left edge of the window to the right one.
        var shift = (float)((speed * Time.Now - offset.X) % HillWidth);
        // If the hills have moved to the left, the remainder is negative. One width further to the right, they look the same.
        var positiveShift = (shift + HillWidth) % HillWidth;
        var firstX = window.Min.X - HillWidth + positiveShift;
        var bottom = shiftedTop - HillHeight;
        for (var x = firstX; x < window.Max.X; x += HillWidth)
        {
            const float overlap = 1; // closes the gap to the next picture
            var hills = new Rect(new(x, bottom), new(x + HillWidth + overlap, shiftedTop));
            painter.Draw(Hills, hills, color: color);
        }
        if (bottom > window.Min.Y) painter.Fill(new Rect(window.Min, new(window.Max.X, bottom)), color);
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
            // Both waves end as they begin, so that the repeated picture has no steps.
            var angle = x / HillWidth * MathF.Tau;
            var distanceFromTop = 0.5f - 0.3f * MathF.Sin(angle) - 0.18f * MathF.Sin(angle * 2 + 1);
            path.LineTo(x, HillHeight * distanceFromTop);
        }
        path.LineTo(HillWidth, HillHeight);
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.DrawPath(path.Detach(), paint);
    }
}

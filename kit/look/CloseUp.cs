using SkiaSharp;

namespace Whale.Kit;

/// <summary>Crops a screenshot to the surroundings of an object, for example to show on the result page what hit the player.</summary>
static class CloseUp
{
    const float Corner = 32;

    /// <summary>Default size of the cropped area, in screen points.</summary>
    static readonly Vector2 Size = new(420, 270);

    /// <summary>Largest width of the cropped picture, in screen points. A wider picture is scaled down.</summary>
    const float MaxWidth = 800;

    /// <summary>Returns a filter for a screenshot of an object. The filter removes UI and particles that could cover the object.</summary>
    public static Predicate<Drawable> FilterFor(Node subject)
    {
        var own = subject.GetInParents<Canvas>();
        return drawable => drawable is Verdict
            || drawable is not Burst { DestroysNode: true } && (drawable.Node.GetInParents<Canvas>() is not { Order: >= 0 } canvas || canvas == own);
    }

    /// <param name="center">Position of the subject in the UI, in screen points.</param>
    /// <param name="viewSize">Size of the cropped area, in screen points.</param>
    public static Art Of(Screenshot screenshot, Vector2 center, Vector2? viewSize = null)
    {
        var window = new Vector2(screenshot.Width, screenshot.Height);
        var pixels = MathF.Min(window.X / Screen.Size.X, window.Y / Screen.Size.Y);
        var seen = viewSize ?? Size;
        var size = seen * pixels;
        var corner = (window - size) / 2 + center * new Vector2(pixels, -pixels);
        corner = Vector2.Clamp(corner, default, window - size);
        var part = screenshot.Crop((int)corner.X, (int)corner.Y, (int)size.X, (int)size.Y);
        var shown = seen * MathF.Min(1, MaxWidth / seen.X);
        return Art.Draw(shown.X, shown.Y, canvas =>
        {
            using var frame = new SKRoundRect(SKRect.Create(shown.X, shown.Y), Corner);
            canvas.ClipRoundRect(frame, antialias: true);
            part.Paint(canvas, 0, 0, shown.X);
        });
    }
}

using SkiaSharp;

namespace Whale.Kit;

/// <summary>What a photo shows around a point, from near.</summary>
static class CloseUp
{
    const float Corner = 32;

    /// <summary>In points of the screen, if nothing else is said.</summary>
    static readonly Vector2 Size = new(420, 270);

    /// <summary>What is wider is seen smaller.</summary>
    const float MostWidth = 800;

    /// <summary>
    /// What is on a photo of somebody: not the buttons, texts and stars that lie over them, but the sign that something was wrong. Who is
    /// a part of the interface is seen with all the rest of it.
    /// </summary>
    public static Predicate<Drawable> ViewOf(Node subject)
    {
        var own = subject.GetInParents<Canvas>();
        return drawable => drawable is Verdict
            || drawable is not Burst { IsShortLived: true } && (drawable.Node.GetInParents<Canvas>() is not { Order: >= 0 } canvas || canvas == own);
    }

    /// <param name="center">A point of the interface. Near the edge of the window it lies beside the middle.</param>
    /// <param name="viewSize">How much of the screen is seen.</param>
    public static Art Of(Photo photo, Vector2 center, Vector2? viewSize = null)
    {
        var window = new Vector2(photo.Width, photo.Height);
        var pixels = MathF.Min(window.X / Screen.Size.X, window.Y / Screen.Size.Y);
        var seen = viewSize ?? Size;
        var size = seen * pixels;
        var corner = (window - size) / 2 + center * new Vector2(pixels, -pixels);
        corner = Vector2.Clamp(corner, default, window - size);
        var part = photo.Cut((int)corner.X, (int)corner.Y, (int)size.X, (int)size.Y);
        var shown = seen * MathF.Min(1, MostWidth / seen.X);
        return Art.Draw(shown.X, shown.Y, canvas =>
        {
            using var frame = new SKRoundRect(SKRect.Create(shown.X, shown.Y), Corner);
            canvas.ClipRoundRect(frame, antialias: true);
            part.Paint(canvas, 0, 0, shown.X);
        });
    }
}

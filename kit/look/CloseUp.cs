using SkiaSharp;

namespace Whale.Kit;

/// <summary>What a photo shows around a point, from near.</summary>
static class CloseUp
{
    const float Corner = 32;

    /// <summary>In points of the screen.</summary>
    public static readonly Vector2 Size = new(420, 270);

    /// <param name="middle">A point of the interface. Near the edge of the window it lies beside the middle.</param>
    public static Art Of(Photo photo, Vector2 middle)
    {
        var window = new Vector2(photo.Width, photo.Height);
        var pixels = MathF.Min(window.X / Screen.Size.X, window.Y / Screen.Size.Y);
        var size = Size * pixels;
        var corner = (window - size) / 2 + middle * new Vector2(pixels, -pixels);
        corner = Vector2.Clamp(corner, default, window - size);
        var part = photo.Cut((int)corner.X, (int)corner.Y, (int)size.X, (int)size.Y);
        return Art.Draw(Size.X, Size.Y, canvas =>
        {
            using var frame = new SKRoundRect(SKRect.Create(Size.X, Size.Y), Corner);
            canvas.ClipRoundRect(frame, antialias: true);
            part.Paint(canvas, 0, 0, Size.X);
        });
    }
}

using SkiaSharp;

namespace Whale.Kit;

/// <summary>Crops a screenshot to the surroundings of an object, for example to show on the result page what hit the player.</summary>
static class CloseUp
{
    const float CornerRadius = 32;

    /// <summary>Default size of the cropped area, in screen points.</summary>
    static readonly Vector2 DefaultViewSize = new(420, 270);

    /// <summary>Largest width of the cropped picture, in screen points. A wider picture is scaled down.</summary>
    const float MaxWidth = 800;

    /// <summary>Returns a filter for a screenshot of an object. The filter removes UI and particles that could cover the object.</summary>
    public static Predicate<Drawable> FilterFor(Node subject)
    {
        var canvasOfSubject = subject.GetInParents<Canvas>();
        return IsShown;

        bool IsShown(Drawable drawable)
        {
            // The cross on the object shows that the player has made a mistake.
            if (drawable is Verdict) return true;
            if (drawable is Burst { DestroysNode: true }) return false; // a short effect, such as that of ShowBurst
            var canvas = drawable.Node.GetInParents<Canvas>();
            var isInFrontOfWorld = canvas && canvas.Order >= 0; // A canvas with a negative order is behind the world.
            if (!isInFrontOfWorld) return true;
            return canvas == canvasOfSubject; // always false for a subject in the world
        }
    }

    /// <param name="center">Position of the subject relative to the centre of the screen, in screen points.</param>
    /// <param name="size">Size of the cropped area, in screen points.</param>
    public static Art Of(Screenshot screenshot, Vector2 center, Vector2? size = null)
    {
        var windowSize = new Vector2(screenshot.Width, screenshot.Height);
        var pixelsPerPoint = MathF.Min(windowSize.X / Screen.Size.X, windowSize.Y / Screen.Size.Y);
        var sizeInPoints = size ?? DefaultViewSize;
        var sizeInPixels = sizeInPoints * pixelsPerPoint;

        // In a screenshot, y points down. The cropped area stays inside the window.
        var corner = (windowSize - sizeInPixels) / 2 + center * new Vector2(pixelsPerPoint, -pixelsPerPoint);
        corner = Vector2.Clamp(corner, default, windowSize - sizeInPixels);
        var croppedArt = screenshot.Crop((int)corner.X, (int)corner.Y, (int)sizeInPixels.X, (int)sizeInPixels.Y);

        var shownSize = sizeInPoints * MathF.Min(1, MaxWidth / sizeInPoints.X);
        return Art.Painted(shownSize.X, shownSize.Y, skiaCanvas =>
        {
            using var outline = new SKRoundRect(SKRect.Create(shownSize.X, shownSize.Y), CornerRadius);
            skiaCanvas.ClipRoundRect(outline, antialias: true);
            croppedArt.Paint(skiaCanvas, 0, 0, shownSize.X);
        });
    }
}

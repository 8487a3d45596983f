using SkiaSharp;

namespace Whale.Media.ColouringBook;

public static class Thumbnail
{
    const float LineWidth = 0.15f;

    /// <summary>
    /// Returns a small picture of a page as the child left it. The drawing is read when the picture is first shown. A blank page shows a
    /// pencil.
    /// </summary>
    public static Art Of(World world, Shape shape)
    {
        // The marks are copied, because the picture is painted on a background thread while the drawing may still change.
        Mark[]? waiting = DrawingFile.Waiting(world, shape) is { } file ? [.. file.Marks] : null;
        return Art.Draw(Shape.Size.X, Shape.Size.Y, canvas =>
        {
            canvas.Clear(SKColors.White);
            canvas.Translate(Shape.Size.X / 2, Shape.Size.Y / 2);
            var marks = waiting ?? new DrawingFile(world, shape).Marks;
            foreach (var mark in marks) mark.Paint(canvas, shape);
            foreach (var line in shape.Outline(LineWidth)) line.Paint(canvas);
            if (shape.IsBlank && marks is [] or [.., WipedPage]) Art.Icon("pencil").Paint(canvas, -2, -2, 4);
        });
    }
}

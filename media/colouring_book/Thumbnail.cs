using SkiaSharp;

namespace Whale.Media.ColouringBook;

public static class Thumbnail
{
    const float LineWidth = 0.15f;

    /// <summary>
    /// A small picture of a page, as the child left it. Its drawing is read when it is first seen. A blank page shows a pencil.
    /// </summary>
    public static Art Of(World world, Shape shape)
    {
        // It is painted beside the frames, in which what waits may go on.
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

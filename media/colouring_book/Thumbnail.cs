using SkiaSharp;

namespace Whale.Media.ColouringBook;

public static class Thumbnail
{
    /// <summary>Width of the picture's outline in page units. On the page itself, the outline is thinner.</summary>
    const float OutlineWidth = 0.15f;

    /// <summary>
    /// Returns a thumbnail of a page with the child's drawing, which is loaded when the thumbnail is first shown. A blank page shows a
    /// pencil.
    /// </summary>
    public static Art Of(World world, Shape shape)
    {
        // Copies the marks, because the thumbnail is drawn on a background thread while the child may continue to draw.
        var unsavedDrawing = DrawingFile.FindUnsaved(world, shape);
        Mark[]? unsavedMarks = unsavedDrawing == null ? null : [.. unsavedDrawing.Marks];
        return Art.Painted(Shape.Size.X, Shape.Size.Y, canvas =>
        {
            canvas.Clear(SKColors.White);
            canvas.Translate(Shape.Size.X / 2, Shape.Size.Y / 2);
            // The file isn't repaired if it looks damaged, because the child may be drawing and the app writing to it at this moment.
            var marks = unsavedMarks ?? new DrawingFile(world, shape, canRepair: false).Marks;
            foreach (var mark in marks) mark.Paint(canvas, shape);
            foreach (var line in shape.Outline(OutlineWidth)) line.Paint(canvas);
            var hasNoDrawing = marks.Count == 0 || marks[^1] is WipedPage;
            if (shape.IsBlank && hasNoDrawing) Art.Emoji("pencil").Paint(canvas, -2, -2, 4);
        });
    }
}

using SkiaSharp;

namespace Whale.Media.ColouringBook;

public static class Thumbnail
{
    const float LineWidth = 0.15f;

    /// <summary>A small picture of a page, as the child left it.</summary>
    public static Art Of(Shape shape, IReadOnlyList<Mark> marks) => Art.Draw(Shape.Size.X, Shape.Size.Y, canvas =>
    {
        canvas.Clear(SKColors.White);
        canvas.Translate(Shape.Size.X / 2, Shape.Size.Y / 2);
        foreach (var mark in marks) mark.Paint(canvas, shape);
        foreach (var line in shape.Outline(LineWidth)) line.Paint(canvas);
    });
}

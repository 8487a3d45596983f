using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>A small picture that the child has stamped on the page.</summary>
/// <param name="Icon">Name of the stamp's emoji.</param>
/// <param name="Angle">In degrees, counter-clockwise.</param>
public sealed record StampedPicture(string Icon, float X, float Y, float Angle) : Mark
{
    /// <summary>Side length in page units.</summary>
    public const float Size = 1.5f;

    public override void Show(Node node, Shape shape)
    {
        node.At(X, Y).AddPicture(Art.Emoji(Icon), Size);
        node.LocalAngle = Angle;
    }

    public override void Paint(SKCanvas canvas, Shape shape)
    {
        canvas.Save();
        // On the canvas, y points down and angles are clockwise.
        canvas.Translate(X, -Y);
        canvas.RotateDegrees(-Angle);
        Art.Emoji(Icon).Paint(canvas, -Size / 2, -Size / 2, Size);
        canvas.Restore();
    }
}

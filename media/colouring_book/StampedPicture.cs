using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>A small picture that the child has stamped on the page.</summary>
/// <param name="Angle">In degrees, counter-clockwise.</param>
public sealed record StampedPicture(string Icon, float X, float Y, float Angle) : Mark
{
    public const float Size = 1.5f;

    public override void Show(Node node, Shape shape)
    {
        node.At(X, Y).AddPicture(Art.Emoji(Icon), Size);
        node.LocalAngle = Angle;
    }

    public override void Paint(SKCanvas canvas, Shape shape)
    {
        canvas.Save();
        canvas.Translate(X, -Y);
        canvas.RotateDegrees(-Angle);
        Art.Emoji(Icon).Paint(canvas, -Size / 2, -Size / 2, Size);
        canvas.Restore();
    }
}

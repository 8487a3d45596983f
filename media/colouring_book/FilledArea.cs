using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>A part of the picture that the child has filled. The point (X, Y) lies inside the part.</summary>
/// <param name="Color">One colour, or several with spaces between them, for a gradient from left to right.</param>
public sealed record FilledArea(string Color, float X, float Y) : Mark
{
    public override void Show(Node node, Shape shape)
    {
        var part = shape.PartAt(new(X, Y));
        var isMixed = Inks.Length > 1;
        var picture = node.At(part.Center.X, part.Center.Y).AddPicture(isMixed ? part.ArtIn(Inks) : part.Art, part.Art.Size.X);
        if (!isMixed) picture.Tint = Engine.Color.Hex(Color);
    }

    public override void Paint(SKCanvas canvas, Shape shape) => shape.PartAt(new(X, Y)).Paint(canvas, Inks);

    SKColor[] Inks => [.. Color.Split(' ').Select(SKColor.Parse)];
}

using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>A part of the picture that the child has filled. The point (X, Y) lies inside the part.</summary>
/// <param name="Color">One colour, or several with spaces between them, for a gradient from left to right.</param>
public sealed record FilledArea(string Color, float X, float Y) : Mark
{
    SKColor[] GradientColors => [.. Color.Split(' ').Select(SKColor.Parse)];

    public ShapePart PartOn(Shape shape) => shape.PartAt(new(X, Y));

    public override void Show(Node node, Shape shape)
    {
        var part = PartOn(shape);
        var colors = GradientColors;
        var isGradient = colors.Length > 1;
        // All fills with a single colour share the part's white picture, and tint it.
        var art = isGradient ? part.ArtIn(colors) : part.Art;
        var picture = node.At(part.Center.X, part.Center.Y).AddPicture(art, part.Art.Size.X);
        if (!isGradient) picture.Tint = Engine.Color.Hex(Color);
    }

    public override void Paint(SKCanvas canvas, Shape shape) => PartOn(shape).Paint(canvas, GradientColors);
}

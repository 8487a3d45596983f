using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>A part of the picture that got a colour.</summary>
/// <param name="X">With y, some point in it.</param>
public sealed record Filled(string Color, float X, float Y) : Mark
{
    public override void Show(Node node, Shape shape)
    {
        var part = shape.PartAt(new(X, Y));
        var picture = node.At(part.Middle.X, part.Middle.Y).Sprite(part.Art, part.Art.Size.X);
        picture.Tint = Engine.Color.Hex(Color);
    }

    public override void Paint(SKCanvas canvas, Shape shape) => shape.PartAt(new(X, Y)).Paint(canvas, Ink(Color));
}

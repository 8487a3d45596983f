using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>The child has erased the whole page. Earlier marks stay below, so that they reappear when this is undone.</summary>
public sealed record WipedPage : Mark
{
    public override void Show(Node node, Shape shape) => node.Add(new RoundedPanel { Radius = 0, Size = Shape.Size });

    public override void Paint(SKCanvas canvas, Shape shape) => canvas.Clear(SKColors.White);
}

using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>Erases the whole page. Earlier marks are kept below, so that they reappear if the erasure is undone.</summary>
public sealed record WipedPage : Mark
{
    public override void Show(Node node, Shape shape) => node.Add(new RoundedPanel { Radius = 0, Size = Shape.Size });

    public override void Paint(SKCanvas canvas, Shape shape) => canvas.Clear(SKColors.White);
}

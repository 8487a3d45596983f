using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>Covers the whole page in white to erase it. If this is undone, the earlier marks reappear.</summary>
public sealed record WipedPage : Mark
{
    public override void Show(Node node, Shape shape) => node.Add(new RoundedPanel { Radius = 0, Size = Shape.Size });

    public override void Paint(SKCanvas canvas, Shape shape) => canvas.Clear(SKColors.White);
}

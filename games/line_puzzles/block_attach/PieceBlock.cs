namespace Whale.LinePuzzles.BlockAttach;

/// <summary>Draws a painted cell as a cushion with a face.</summary>
public sealed class PieceBlock : Drawable
{
    static readonly Color[] Tints = [.. new[] { "#FFD62E", "#FF5468", "#3F8BFF", "#FF9A2E", "#5FCB3F", "#A35BFF", "#4A4F63" }.Select(Engine.Color.Hex)];

    public required Block Block;

    public static Color Of(BColor color) => Tints[color - BColor.Yellow];

    protected override void Draw(Painter painter) => Draw(painter, Area, Block);

    public static void Draw(Painter painter, Rect area, Block block)
    {
        var (size, color) = (area.Size.X, Of(block.bColor));
        painter.RoundedRect(area, size * 0.24f, Theme.Edge(color));
        painter.RoundedRect(new Rect(area.Min + new Vector2(0, size * 0.1f), area.Max), size * 0.24f, color);
        var eyes = area.Center + new Vector2(0, size * 0.1f);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            painter.RoundedRect(Rect.Around(eyes + new Vector2(side * size * 0.17f, 0), block.bColor == BColor.Black ? new(size * 0.16f, size * 0.04f) : new(size * 0.13f)), size, block.bColor == BColor.Black ? Theme.White : Theme.Ink);
        for (var i = 0; i < block.times - 1 && block.bColor != BColor.Black; i++)
            painter.Circle(area.Center + new Vector2((i - (block.times - 2) / 2f) * size * 0.24f, -size * 0.22f), size * 0.16f, Theme.White);
    }
}

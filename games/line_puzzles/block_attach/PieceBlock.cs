namespace Whale.LinePuzzles.BlockAttach;

/// <summary>Draws a painted cell as a cushion with a face.</summary>
public sealed class PieceBlock : Drawable
{
    /// <summary>
    /// The colour on the screen for each <see cref="BColor"/>. The first one is <see cref="BColor.Yellow"/>. Colours that look alike to
    /// colour-blind children differ in brightness.
    /// </summary>
    static readonly Color[] Tints =
    [
        Color.Hex("#FFE047"), Color.Hex("#F0405A"), Color.Hex("#6AA8FF"), Color.Hex("#F28A12"),
        Color.Hex("#8EDFA0"), Color.Hex("#7F3BDD"), Color.Hex("#4A4F63"),
    ];

    public required Block Block;

    public static Color ColorOf(BColor color) => Tints[color - BColor.Yellow];

    protected override void Draw(Painter painter) => Draw(painter, Area, Block);

    public static void Draw(Painter painter, Rect area, Block block)
    {
        var size = area.Size.X;
        var color = ColorOf(block.bColor);
        painter.RoundedRect(area, size * 0.24f, Theme.DarkerShade(color));
        var upperSide = new Rect(area.Min + new Vector2(0, size * 0.1f), area.Max);
        painter.RoundedRect(upperSide, size * 0.24f, color);

        // Black paint is useless, so it sleeps.
        var isAsleep = block.bColor == BColor.Black;
        DrawEye(-size * 0.17f);
        DrawEye(size * 0.17f);
        var extraDrops = block.times - 1;
        if (!isAsleep) DrawExtraDrops(painter, area, extraDrops);

        void DrawEye(float x)
        {
            var position = area.Center + new Vector2(0, size * 0.1f) + new Vector2(x, 0);
            var eyeSize = isAsleep ? new Vector2(size * 0.16f, size * 0.04f) : new Vector2(size * 0.13f);
            painter.RoundedRect(Rect.Around(position, eyeSize), size, isAsleep ? Theme.White : Theme.Ink);
        }
    }

    /// <summary>Draws a row of dots, one for each drop after the first.</summary>
    static void DrawExtraDrops(Painter painter, Rect area, int count)
    {
        var size = area.Size.X;
        for (var i = 0; i < count; i++)
        {
            var x = (i - (count - 1) / 2f) * size * 0.24f;
            painter.Circle(area.Center + new Vector2(x, -size * 0.22f), size * 0.16f, Theme.White);
        }
    }
}

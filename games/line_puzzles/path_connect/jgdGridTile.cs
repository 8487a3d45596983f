namespace Whale.LinePuzzles.PathConnect;

/// <summary>A lamp at one end of a cable. Cells without a lamp have no such tile.</summary>
public sealed class jgdGridTile : Drawable
{
    /// <summary>Colours of the lamps. Colour-blind children can tell them apart too, because similar ones differ in brightness.</summary>
    static readonly string[] HexColors =
        ["#E0244F", "#4FA3FF", "#FFDD22", "#7BD98C", "#9440FF", "#EC7409", "#1CE6FF", "#F58FB8", "#FFFFFF"];

    static readonly Color[] Colors = [.. HexColors.Select(Color.Hex)];

    /// <summary>
    /// Index of the lamp's colour. If there are more pairs than colours, the colours repeat: the next lamps are square, and further ones
    /// also have a dark centre.
    /// </summary>
    public required int color;

    public bool IsLit
    {
        get;
        set
        {
            if (value && !field) this.PunchScale(1.25f);
            field = value;
        }
    }

    public static Color ColorOf(int color) => Colors[color % Colors.Length];

    protected override void Draw(Painter painter) => Draw(painter, Area, color, IsLit);

    public static void Draw(Painter painter, Rect area, int colorIndex, bool isLit)
    {
        var size = area.Size.X;
        var baseColor = ColorOf(colorIndex);
        var isRound = colorIndex < Colors.Length;
        var radius = isRound ? size / 2 : size * 0.12f;
        if (isLit) painter.RoundedRect(area.Grown(size * 0.14f), radius * 1.3f, baseColor.WithAlpha(0.35f));
        painter.RoundedRect(area, radius, isLit ? Theme.White : Theme.DarkerShade(baseColor));
        painter.RoundedRect(area.Grown(-size * 0.08f), radius, baseColor);
        var hasDarkCenter = colorIndex >= Colors.Length * 2;
        var centerColor = hasDarkCenter ? Theme.Ink : Theme.White.WithAlpha(isLit ? 1 : 0.4f);
        painter.Circle(area.Center, size * 0.34f, centerColor);
    }
}

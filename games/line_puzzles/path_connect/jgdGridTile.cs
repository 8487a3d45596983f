namespace Whale.LinePuzzles.PathConnect;

/// <summary>A lamp at one end of a cable. Cells without a lamp have no such tile.</summary>
public sealed class jgdGridTile : Drawable
{
    static readonly string[] HexColors =
        ["#FF4560", "#3F8BFF", "#FFE047", "#5FD13A", "#B566FF", "#FA9020", "#2FD9DC", "#FF8FD2", "#F4F7FF"];

    static readonly Color[] Colors = [.. HexColors.Select(Color.Hex)];

    /// <summary>Index of the lamp's colour. If there are more pairs than colours, the colours repeat with the other shape.</summary>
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
        // To colour-blind children, green looks like orange, purple like blue, and pink and white like cyan. So these lamps are square.
        var isSquareAtFirst = colorIndex % Colors.Length is 3 or 4 or 7 or 8;
        var isRepetition = colorIndex >= Colors.Length;
        var isRound = isSquareAtFirst == isRepetition;
        var radius = isRound ? size / 2 : size * 0.12f;
        if (isLit) painter.RoundedRect(area.Grown(size * 0.14f), radius * 1.3f, baseColor.WithAlpha(0.35f));
        painter.RoundedRect(area, radius, isLit ? Theme.White : Theme.DarkerShade(baseColor));
        painter.RoundedRect(area.Grown(-size * 0.08f), radius, baseColor);
        painter.Circle(area.Center, size * 0.34f, Theme.White.WithAlpha(isLit ? 1 : 0.4f));
    }
}

namespace Whale.Kit;

/// <summary>The one look: colours, sizes and gaps, in points of the screen.</summary>
public static class Theme
{
    // One colour for each category of training, in their order.
    public static readonly Color Coral = Color.Hex("#FF7A58");
    public static readonly Color Amber = Color.Hex("#FFB02E");
    public static readonly Color Green = Color.Hex("#7CC94F");
    public static readonly Color Teal = Color.Hex("#2EC4B6");
    public static readonly Color Blue = Color.Hex("#4D96FF");
    public static readonly Color Purple = Color.Hex("#9B6DFF");
    public static readonly Color Pink = Color.Hex("#FF70A5");

    public static readonly Color Red = Color.Hex("#FF3B5C");
    public static readonly Color Yellow = Color.Hex("#FFD23F");
    public static readonly Color Grey = Color.Hex("#9DB2C9");
    public static readonly Color White = Color.White;

    /// <summary>Dark in every channel, for what one eye alone shall see.</summary>
    public static readonly Color Night = Color.Hex("#0D1C38");

    /// <summary>Text on white, and text that matters less.</summary>
    public static readonly Color Ink = Color.Hex("#22385C");

    public static readonly Color FaintInk = Color.Hex("#6B83A8");

    /// <summary>What is empty or off, such as the rest of a bar.</summary>
    public static readonly Color Mist = Color.Hex("#DBE9F6");

    internal static readonly Color DarkRim = Color.Hex("#3F5F93");
    internal static readonly Color PaleEdge = Color.Hex("#BCD3EA");

    public const float TitleSize = 72;
    public const float TextSize = 46;
    public const float NoteSize = 36;
    public const float NumberSize = 116;
    public const float OutlineWidth = 10;

    /// <summary>Between things, and from the edge of a card to what is on it.</summary>
    public const float Gap = 36;

    public const float Padding = 64;

    /// <summary>From the edge of the screen.</summary>
    public const float Margin = 48;

    /// <summary>Of a card's corners.</summary>
    public const float Radius = 64;

    public const float ControlHeight = 124;

    /// <summary>From the upper edge to the middle of all that stands there: the way back, the time, counters.</summary>
    public const float TopRow = Margin + ControlHeight / 2;

    /// <summary>Of the time that stands in the upper right corner of every game.</summary>
    public const float ClockWidth = 300;

    /// <summary>How high a button stands above what it is on.</summary>
    public const float Rise = 12;

    /// <summary>A text that would be wider gets another line.</summary>
    public const float TextWidth = 1200;

    /// <summary>The darker tone of a colour, for the edge on which a thing stands.</summary>
    public static Color Edge(Color color) =>
        IsLight(color) ? PaleEdge : new(Darker(color.R), Darker(color.G), Darker(color.B), color.A);

    /// <summary>White or ink, whichever has the stronger contrast to the colour.</summary>
    public static Color TextOn(Color color) => Contrast(Ink, color) > Contrast(White, color) ? Ink : White;

    internal static bool IsLight(Color color) => Light(color) > 0.85f;
    internal static bool IsDark(Color color) => Light(color) < 0.2f;

    /// <summary>From 1 to 21, as the guidelines for readable pages measure it.</summary>
    internal static float Contrast(Color first, Color other)
    {
        var (a, b) = (Luminance(first) + 0.05f, Luminance(other) + 0.05f);
        return MathF.Max(a, b) / MathF.Min(a, b);
    }

    static float Luminance(Color color) => 0.2126f * Linear(color.R) + 0.7152f * Linear(color.G) + 0.0722f * Linear(color.B);
    static float Linear(float part) => part <= 0.04045f ? part / 12.92f : MathF.Pow((part + 0.055f) / 1.055f, 2.4f);

    static float Light(Color color) => color.R * 0.3f + color.G * 0.59f + color.B * 0.11f;

    static float Darker(float part) => Math.Clamp(part * 1.03f - 0.17f, 0, 1);
}

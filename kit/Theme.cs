namespace Whale.Kit;

/// <summary>The common style of all games: colours, and sizes in screen points.</summary>
public static class Theme
{
    // One colour for each category of training, in the order of the categories.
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

    /// <summary>
    /// Dark background on which both red and blue pictures stand out. Behind pictures that only one eye sees, use
    /// <see cref="Scenery.ForTrainedEye"/>.
    /// </summary>
    public static readonly Color Night = Color.Hex("#0D1C38");

    /// <summary>Colour of text on a light background.</summary>
    public static readonly Color Ink = Color.Hex("#22385C");

    public static readonly Color FaintInk = Color.Hex("#6B83A8");

    /// <summary>Colour of empty or disabled parts, such as the empty part of a progress bar.</summary>
    public static readonly Color Mist = Color.Hex("#DBE9F6");

    /// <summary>Colour of the line around a dark button, which would otherwise be invisible on a dark background.</summary>
    internal static readonly Color DarkRim = Color.Hex("#3F5F93");

    /// <summary>Colour of the lower edge that makes a light element look raised.</summary>
    internal static readonly Color PaleEdge = Color.Hex("#BCD3EA");

    public const float TitleSize = 72;
    public const float TextSize = 46;
    public const float NoteSize = 36;
    public const float NumberSize = 116;
    public const float OutlineWidth = 10;

    /// <summary>Distance between neighbouring elements.</summary>
    public const float Gap = 36;

    public const float Padding = 64;

    /// <summary>Distance between an element and the edge of the screen.</summary>
    public const float Margin = 48;

    /// <summary>Corner radius of a card.</summary>
    public const float Radius = 64;

    public const float ControlHeight = 124;

    /// <summary>Distance from the upper edge of the screen to the centre of the back button, the clock and the counters.</summary>
    public const float TopRowDistance = Margin + ControlHeight / 2;

    /// <summary>Height of the area that the back button, the clock and the counters need at the top of the screen.</summary>
    public const float TopRowHeight = Margin + ControlHeight;

    /// <summary>Width of the clock in the upper right corner of every game.</summary>
    public const float ClockWidth = 300;

    /// <summary>Height of a raised button. A pressed button sinks by this distance.</summary>
    public const float ButtonDepth = 12;

    /// <summary>Width at which text is wrapped.</summary>
    public const float TextWidth = 1200;

    /// <summary>Returns a darker shade of a colour, for the lower edge that makes an element look raised.</summary>
    public static Color DarkerShade(Color color) =>
        IsLight(color) ? PaleEdge : new(Darker(color.R), Darker(color.G), Darker(color.B), color.A);

    /// <summary>Returns the text colour for a background: white or <see cref="Ink"/>, whichever has the higher contrast.</summary>
    public static Color TextOn(Color color) => Contrast(Ink, color) > Contrast(White, color) ? Ink : White;

    internal static bool IsLight(Color color) => Brightness(color) > 0.85f;

    /// <summary>Returns whether a colour is dark. All colours of <see cref="Scenery.ForTrainedEye"/> are.</summary>
    internal static bool IsDark(Color color) => Brightness(color) < 0.35f;

    /// <summary>Returns the contrast ratio defined by WCAG, from 1 to 21.</summary>
    internal static float Contrast(Color first, Color other)
    {
        var firstLuminance = Luminance(first) + 0.05f;
        var otherLuminance = Luminance(other) + 0.05f;
        return MathF.Max(firstLuminance, otherLuminance) / MathF.Min(firstLuminance, otherLuminance);
    }

    static float Luminance(Color color) => 0.2126f * Linear(color.R) + 0.7152f * Linear(color.G) + 0.0722f * Linear(color.B);

    /// <summary>Converts a channel of an sRGB colour to linear light.</summary>
    static float Linear(float channel) => channel <= 0.04045f ? channel / 12.92f : MathF.Pow((channel + 0.055f) / 1.055f, 2.4f);

    /// <summary>
    /// Returns the rough brightness of a colour, from 0 to 1. It tells light colours from dark ones. For the contrast, which is defined by
    /// the physical light, use <see cref="Luminance"/>.
    /// </summary>
    static float Brightness(Color color) => color.R * 0.3f + color.G * 0.59f + color.B * 0.11f;

    /// <summary>
    /// Subtracts about 0.15 from a channel. Unlike a multiplication, this also raises the saturation of the colour.
    /// </summary>
    static float Darker(float channel) => Math.Clamp(channel * 1.03f - 0.17f, 0, 1);
}

namespace Whale.Runners.StripSwapper;

/// <summary>Pictures of the monkey, the bridge, the meteors and the planets.</summary>
static class Props
{
    static readonly Art Helmet = Art.Svg(100, 100, """
        <circle cx="50" cy="50" r="46" fill="#CFF3FF" opacity="0.22"/>
        <circle cx="50" cy="50" r="46" fill="none" stroke="#FFF" stroke-width="5"/>
        <path fill="none" stroke="#FFF" stroke-width="6" stroke-linecap="round" opacity="0.8" d="M20 38Q26 22 40 17"/>
        """);

    /// <summary>Emojis of distant planets, with their widths and positions on the screen.</summary>
    public static readonly (string Emoji, float Width, float X, float Y)[] Planets =
    [
        ("ringed-planet", 2.3f, 5.6f, 2.7f),
        ("globe-showing-asia-australia", 1.7f, 1.2f, -2.9f),
        ("crescent-moon", 1.1f, -2.6f, 3.1f),
    ];

    /// <summary>The bridge looks the same from above and below, because the monkey runs on both sides.</summary>
    public static readonly Art Bridge = Art.Svg(400, 60, """
        <rect width="400" height="60" fill="#3CC3D9"/><rect width="400" height="13" fill="#A6F3F5"/><rect y="47" width="400" height="13" fill="#A6F3F5"/>
        <g fill="#1F86A8"><rect x="-4" y="13" width="8" height="34"/><rect x="196" y="13" width="8" height="34"/><rect x="396" y="13" width="8" height="34"/></g>
        <g fill="#FFE27A"><circle cx="100" cy="30" r="9"/><circle cx="300" cy="30" r="9"/></g>
        """);

    public static readonly Art[] Stones =
    [
        Meteor("#FF6B4A", dark: "#B02A1E"),
        Meteor("#FF9F2E", dark: "#B3560B"),
        Meteor("#FF5D95", dark: "#A81E58"),
        Meteor("#F0505A", dark: "#8E1430"),
    ];

    /// <summary>A monkey in an astronaut's helmet.</summary>
    public static readonly Art Head = Art.Painted(100, 100, canvas =>
    {
        Art.Emoji("monkey-face").Paint(canvas, 13, 15, 74);
        Helmet.Paint(canvas, 0, 0, 100);
    });

    /// <summary>Icon of the jump button: a curved arrow over a stone.</summary>
    public static readonly Art Jump = Art.Svg(100, 100, """
        <path fill="none" stroke="#FFF" stroke-width="12" stroke-linecap="round" stroke-linejoin="round" d="M10 66Q44 -10 84 58M90 32L85 60L58 54"/>
        <circle cx="45" cy="76" r="15" fill="#FFF"/>
        """);

    static Art Meteor(string color, string dark) => Art.Svg(140, 140, $"""
        <path fill="{color}" stroke="#FFE9D6" stroke-width="6" stroke-linejoin="round" d="M40 16L78 8L116 28L132 66L120 108L84 132L44 126L14 96L8 54Z"/>
        <path fill="{dark}" opacity="0.45" d="M132 66L120 108L84 132L44 126L14 96Q70 112 100 70Q112 48 116 28Z"/>
        <g fill="{dark}" opacity="0.6"><circle cx="34" cy="42" r="8"/><circle cx="104" cy="106" r="9"/><circle cx="88" cy="24" r="6"/></g>
        <g fill="#FFF"><circle cx="50" cy="64" r="14"/><circle cx="88" cy="64" r="14"/></g>
        <g fill="#2A1030"><circle cx="47" cy="66" r="7"/><circle cx="84" cy="66" r="7"/></g>
        <path fill="none" stroke="#2A1030" stroke-width="7" stroke-linecap="round" d="M34 44L60 54M104 44L78 54M52 96Q68 84 86 96"/>
        """);
}

namespace Whale.TapGames.TruckCatch;

/// <summary>Pictures of the balls, the truck and the funnel.</summary>
static class Props
{
    static readonly string[] BallColors = ["#FF5C6E", "#FFC531", "#4DA3FF", "#9B6DFF", "#FF8A2B"];

    public static readonly Art[] Balls = [.. BallColors.Select(color => Art.Svg(50, 50, $"""
        <circle cx="25" cy="25" r="22.5" fill="{color}" stroke="#22385C" stroke-width="4"/><ellipse cx="18" cy="15" rx="7" ry="4.5" fill="#FFF" opacity="0.7" transform="rotate(-30 18 15)"/>
        """))];

    /// <summary>The truck. Its wheels and the coloured side of its trailer are drawn separately.</summary>
    public static readonly Art Truck = Art.Svg(400, 160, """
        <g stroke="#22385C" stroke-width="7" stroke-linejoin="round">
        <rect x="12" y="118" width="376" height="18" rx="8" fill="#7C8BA3"/>
        <path fill="#5B6B88" d="M14 42H282V118H14Z"/>
        <path fill="#FF5C4D" d="M300 128V34Q300 22 312 22H348Q358 22 362 32L382 78Q392 82 392 94V128Z"/>
        <path fill="#BFEFFF" d="M318 38H346L362 76H318Z"/></g>
        <rect x="378" y="96" width="14" height="16" rx="5" fill="#FFD23F"/>
        """);

    public static readonly Art Wheel = Art.Svg(60, 60, """
        <circle cx="30" cy="30" r="29" fill="#22385C"/><circle cx="30" cy="30" r="15" fill="#D8E4F2"/>
        <path stroke="#7C8BA3" stroke-width="5" d="M30 17V43M17 30H43"/>
        """);

    public static readonly Art Funnel = Art.Svg(300, 150, """
        <g fill="none" stroke-linecap="round" stroke-linejoin="round"><path stroke="#22385C" stroke-width="20" d="M14 6V60L110 140M286 6V60L190 140"/>
        <path stroke="#FFB02E" stroke-width="11" d="M14 6V60L110 140M286 6V60L190 140"/></g>
        """);
}

namespace Whale.PlacementPuzzles.GravityTiles;

static class Props
{
    public static readonly Art Block = Art.Svg(100, 100, """
        <rect width="100" height="100" rx="14" fill="#A85F2A"/><rect x="4" y="4" width="92" height="92" rx="11" fill="#F0A04B"/>
        <path fill="none" stroke="#D07F32" stroke-width="7" d="M6 34H94M6 66H94"/><g fill="#A85F2A"><circle cx="16" cy="19" r="4"/><circle cx="84" cy="19" r="4"/><circle cx="16" cy="81" r="4"/><circle cx="84" cy="81" r="4"/></g>
        """);

    /// <summary>Spikes that stand on the floor of their cell.</summary>
    public static readonly Art Spike = Art.Svg(100, 100, """
        <g fill="#FF5470" stroke="#B3203D" stroke-width="5" stroke-linejoin="round">
            <path d="M4 98L20 44L36 98Z"/><path d="M64 98L80 44L96 98Z"/><path d="M30 98L50 28L70 98Z"/>
        </g>
        <g fill="#FFC2CC"><path d="M46 52L50 38L52 60Z"/></g>
        """);

    public static readonly Art Player = Art.Svg(100, 100, """
        <path fill="#FFC21F" stroke="#C98500" stroke-width="5" d="M50 12Q92 14 92 62Q92 97 50 97Q8 97 8 62Q8 14 50 12Z"/>
        <path fill="none" stroke="#C98500" stroke-width="5" stroke-linecap="round" d="M50 12Q50 2 60 3"/>
        <ellipse cx="34" cy="50" rx="11" ry="13" fill="#FFF"/><ellipse cx="66" cy="50" rx="11" ry="13" fill="#FFF"/>
        <circle cx="36" cy="52" r="6.5" fill="#22385C"/><circle cx="64" cy="52" r="6.5" fill="#22385C"/>
        <path fill="none" stroke="#22385C" stroke-width="5" stroke-linecap="round" d="M38 73Q50 84 62 73"/>
        <g fill="#FF8A5C" opacity="0.7"><circle cx="21" cy="68" r="6"/><circle cx="79" cy="68" r="6"/></g>
        """);

    public static readonly Art Flag = Art.Svg(100, 100, """
        <ellipse cx="34" cy="94" rx="20" ry="6" fill="#8B5CF6"/>
        <path fill="none" stroke="#B4C4E0" stroke-width="8" stroke-linecap="round" d="M34 92V10"/>
        <path fill="#FF5A4E" stroke="#C22F2A" stroke-width="4" stroke-linejoin="round" d="M38 12L90 30L38 52Z"/>
        """);

    /// <summary>Icon of the button that turns the room so that its left side becomes the floor. The arrow points to this side.</summary>
    public static readonly Art TurnLeft = Icon("M84 58A35 35 0 0 0 18 56M4 38L17 60L38 46");

    /// <summary>Icon of the button that turns the room so that its right side becomes the floor. The arrow points to this side.</summary>
    public static readonly Art TurnRight = Icon("M16 58A35 35 0 0 1 82 56M96 38L83 60L62 46");

    /// <summary>Icon of the button that turns the room upside down. The two arrows show that floor and ceiling swap places.</summary>
    public static readonly Art TurnUp = Art.Svg(100, 100, """
        <path fill="none" stroke="#FFF" stroke-width="13" stroke-linecap="round" stroke-linejoin="round" d="M30 82V24M12 40L30 20L48 40M70 18V76M52 60L70 80L88 60"/>
        """);

    static Art Icon(string arrow) => Art.Svg(100, 100, $"""
        <path fill="none" stroke="#FFF" stroke-width="12" stroke-linecap="round" stroke-linejoin="round" d="{arrow}"/>
        <rect x="36" y="62" width="28" height="28" rx="6" fill="#FFF"/>
        """);
}

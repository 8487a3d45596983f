namespace Whale.Dichoptic.FriendEggs;

/// <summary>The animals, each with an egg in its colours.</summary>
public static class Friends
{
    const string Shell = "M50 5C77 5 95 50 95 80C95 109 76 125 50 125C24 125 5 109 5 80C5 50 23 5 50 5Z";

    public static readonly (Art Animal, Art Egg)[] All =
    [
        (Art.Emoji("lady-beetle"), Egg("#F8312F", """
            <path stroke="#212121" stroke-width="19" stroke-linecap="round" d="M50 32H50M25 58H25M75 58H75M50 74H50M22 92H22M78 92H78M50 110H50"/>
            """)),
        (Art.Emoji("honeybee"), Egg("#FFB02E", """<path stroke="#533566" stroke-width="15" d="M0 40H100M0 70H100M0 100H100"/>""")),
        (Art.Emoji("turtle"), Egg("#008463", """
            <path stroke="#00D26A" stroke-width="7" stroke-linejoin="round"
                d="M50 42L74 56V84L50 98L26 84V56ZM50 42V0M74 56L100 42M74 84L100 98M50 98V130M26 84L0 98M26 56L0 42"/>
            """)),
        (Art.Emoji("penguin"), Egg("#533566", """
            <path fill="#FFF" d="M50 48C72 48 80 70 78 94Q74 122 50 130Q26 122 22 94C20 70 28 48 50 48Z"/><path fill="#FF822D" d="M37 45H63L50 62Z"/>
            """)),
        (Art.Emoji("peacock"), Egg("#00D26A", """
            <g stroke="#C6F04D" stroke-width="7" fill="#1C7EDB">
                <circle cx="50" cy="34" r="11"/><circle cx="24" cy="64" r="11"/><circle cx="76" cy="64" r="11"/><circle cx="50" cy="92" r="11"/>
                <circle cx="14" cy="104" r="11"/><circle cx="86" cy="104" r="11"/>
            </g>
            """)),
        (Art.Emoji("parrot"), Egg("#FF0A90", """
            <path stroke="#FFB02E" stroke-width="14" d="M-4 62L16 46L33 62L50 46L67 62L84 46L104 62"/>
            <path stroke="#00A6ED" stroke-width="14" d="M-4 92L16 76L33 92L50 76L67 92L84 76L104 92"/>
            """)),
    ];

    /// <summary>An egg that belongs to none of the animals.</summary>
    public static readonly Art PinkEgg = Egg("#FFC4D6", "");

    /// <summary>A nest, which is rendered in front of its egg.</summary>
    public static readonly Art Nest = Art.Svg(150, 60, """
        <path fill="#A86B3C" stroke="#7A4A26" stroke-width="4" stroke-linejoin="round" d="M4 12Q75 40 146 12Q142 56 75 57Q8 56 4 12Z"/>
        <path fill="none" stroke="#D9A066" stroke-width="5" stroke-linecap="round" d="M16 26Q60 44 110 34M28 42Q70 54 128 32M92 48Q120 44 134 24"/>
        """);

    static Art Egg(string color, string pattern) => Art.Svg(100, 130, $"""
        <clipPath id="shell"><path d="{Shell}"/></clipPath>
        <path fill="{color}" d="{Shell}"/>
        <g fill="none" clip-path="url(#shell)">{pattern}</g>
        <path fill="none" stroke="#22385C" stroke-width="4" d="{Shell}"/>
        <ellipse cx="31" cy="38" rx="6" ry="12" transform="rotate(24 31 38)" fill="#FFF" opacity="0.55"/>
        """);
}

namespace Whale.TapGames.TapBird;

/// <summary>Pictures of the bird, the pencils and the ground.</summary>
static class Props
{
    public static readonly Art Bird = Art.Svg(140, 120, """
        <path fill="#FF9F1C" stroke="#B65D00" stroke-width="4" stroke-linejoin="round" d="M22 62L2 46L8 66L2 84L26 78Z"/>
        <path fill="#FFD23F" stroke="#B65D00" stroke-width="4" d="M66 12Q116 14 118 62Q114 108 66 108Q18 106 16 62Q18 14 66 12Z"/>
        <path fill="#FFF0B0" d="M70 102Q104 100 112 66Q96 60 80 72Q64 84 70 102Z"/>
        <path fill="#FF7A3C" stroke="#B65D00" stroke-width="4" stroke-linejoin="round" d="M108 48L138 60L108 74Z"/>
        <circle cx="90" cy="44" r="15" fill="#FFF" stroke="#B65D00" stroke-width="3"/><circle cx="95" cy="44" r="8" fill="#22385C"/><circle cx="98" cy="41" r="2.6" fill="#FFF"/>
        <ellipse cx="86" cy="72" rx="8" ry="5" fill="#FF9E9E"/>
        <path fill="none" stroke="#B65D00" stroke-width="5" stroke-linecap="round" d="M62 12Q58 2 48 4M68 12Q68 0 60 -2"/>
        """);

    public static readonly Art Wing = Art.Svg(80, 60, """
        <path fill="#FFB52E" stroke="#B65D00" stroke-width="4" stroke-linejoin="round" d="M76 20Q72 54 40 56Q14 56 4 40L18 38L6 26L22 24L14 10Q44 2 76 20Z"/>
        """);

    /// <summary>Pencils that point up.</summary>
    public static readonly Art[] Pencils =
    [
        Pencil(color: "#FF5D7E", dark: "#D93A5E", light: "#FF9DB1"),
        Pencil(color: "#4D96FF", dark: "#2B6CCF", light: "#93C0FF"),
        Pencil(color: "#9B6DFF", dark: "#7243D8", light: "#C5A8FF"),
        Pencil(color: "#2EC4B6", dark: "#188F84", light: "#86E5DC"),
    ];

    /// <summary>Picture of the ground. It is tall, so that no gap appears below the ground in a tall window.</summary>
    public static readonly Art Ground = Art.Svg(300, 450, """
        <rect width="300" height="450" fill="#C98F58"/><path fill="#B27842" d="M0 92H300V112H0ZM0 150H300V170H0ZM0 230H300V250H0ZM0 330H300V350H0Z"/>
        <path fill="#4FAE4A" d="M0 0H300V34q-25 24 -50 0t-50 0t-50 0t-50 0t-50 0t-50 0Z"/><rect width="300" height="12" fill="#7FD36A"/>
        """);

    static Art Pencil(string color, string dark, string light) => Art.Svg(150, 800, $"""
        <path fill="#F6D9A8" stroke="#8A5A38" stroke-width="5" stroke-linejoin="round" d="M5 132L75 4L145 132Z"/><path fill="{dark}" d="M57 38L75 5L93 38Q75 46 57 38Z"/>
        <path fill="{color}" stroke="{dark}" stroke-width="5" d="M5 800V128Q28 104 52 128Q75 104 98 128Q122 104 145 128V800Z"/>
        <path fill="{light}" d="M14 800V134Q28 118 44 132V800Z"/><path fill="{dark}" opacity="0.5" d="M106 800V132Q122 118 138 134V800Z"/>
        """);
}

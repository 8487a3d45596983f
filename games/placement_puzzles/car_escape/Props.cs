namespace Whale.PlacementPuzzles.CarEscape;

/// <summary>Pictures of the cars from above. They face up, and have eyes on their windscreens.</summary>
static class Props
{
    public static readonly Art[] Cars =
    [
        Car("#FF5A4E", "#C22F2A"), Car("#FFC21F", "#CC8A00"), Car("#2F8BFF", "#155BB8"),
        Car("#38B85C", "#1E8040"), Car("#A45CFF", "#6C2FBE"), Car("#FF7FB5", "#C94882"),
    ];

    static Art Car(string body, string edge) => Art.Svg(100, 200, $"""
        <g fill="#22385C"><rect x="4" y="34" width="16" height="34" rx="7"/><rect x="80" y="34" width="16" height="34" rx="7"/>
        <rect x="4" y="132" width="16" height="34" rx="7"/><rect x="80" y="132" width="16" height="34" rx="7"/></g>
        <path fill="{body}" stroke="{edge}" stroke-width="6" d="M50 6Q84 6 88 36V168Q86 194 50 194Q14 194 12 168V36Q16 6 50 6Z"/>
        <path fill="#FFF6C2" d="M20 26Q24 14 36 14L32 26ZM80 26Q76 14 64 14L68 26Z"/>
        <path fill="#BFEAFF" stroke="{edge}" stroke-width="4" d="M18 62Q50 36 82 62L74 94Q50 86 26 94Z"/>
        <ellipse cx="37" cy="69" rx="11.5" ry="14" fill="#FFF"/><ellipse cx="63" cy="69" rx="11.5" ry="14" fill="#FFF"/>
        <circle cx="39" cy="64" r="7" fill="#22385C"/><circle cx="61" cy="64" r="7" fill="#22385C"/>
        <path fill="#BFEAFF" stroke="{edge}" stroke-width="4" d="M24 172Q50 184 76 172L70 158Q50 164 30 158Z"/>
        <path fill="none" stroke="#FFF" stroke-width="12" stroke-linecap="round" stroke-linejoin="round" d="M50 150V110M32 126L50 108L68 126"/>
        """);
}

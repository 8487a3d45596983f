namespace Whale.Shooters.EscapeShooter;

static class Props
{
    /// <summary>The launcher, seen from above. Its muzzle is at the upper edge of the picture.</summary>
    public static readonly Art Launcher = Art.Svg(100, 100, """
        <rect x="35" y="2" width="30" height="44" rx="9" fill="#E5E0FF"/>
        <rect x="35" y="2" width="30" height="12" rx="6" fill="#FF7A58"/>
        <path fill="#FFF" opacity="0.7" d="M41 18H46V40H41Z"/>
        <circle cx="50" cy="56" r="34" fill="#5A34C4"/><circle cx="50" cy="54" r="33" fill="#9B6DFF"/>
        <path fill="#FFF" opacity="0.35" d="M26 48Q30 30 48 27Q34 36 32 50Z"/>
        <circle cx="39" cy="54" r="7.5" fill="#FFF"/><circle cx="61" cy="54" r="7.5" fill="#FFF"/>
        <circle cx="39" cy="51.5" r="4" fill="#22385C"/><circle cx="61" cy="51.5" r="4" fill="#22385C"/>
        <path fill="none" stroke="#FFF" stroke-width="4" stroke-linecap="round" d="M41 70Q50 77 59 70"/>
        """);

    /// <summary>Returns a picture of a snake's head, seen from above. The snake looks towards the top of the picture.</summary>
    public static Art Head(string color) => Art.Svg(100, 100, $"""
        <path fill="none" stroke="#FF4F6D" stroke-width="5" stroke-linecap="round" d="M50 14V3M50 5L43 -2M50 5L57 -2"/>
        <path fill="{color}" d="M50 8C76 8 90 30 86 56C83 78 70 96 50 96C30 96 17 78 14 56C10 30 24 8 50 8Z"/>
        <path fill="#22143F" opacity="0.3" d="M50 8C76 8 90 30 86 56C83 78 70 96 50 96C30 96 17 78 14 56C10 30 24 8 50 8Z"/>
        <path fill="{color}" d="M50 12C73 12 86 32 82 56C79 76 68 91 50 91C32 91 21 76 18 56C14 32 27 12 50 12Z"/>
        <circle cx="31" cy="42" r="15" fill="#FFF"/><circle cx="69" cy="42" r="15" fill="#FFF"/>
        <circle cx="33" cy="37" r="8" fill="#22385C"/><circle cx="67" cy="37" r="8" fill="#22385C"/>
        <path fill="none" stroke="#22385C" stroke-width="4" stroke-linecap="round" d="M42 22Q50 16 58 22"/>
        """);
}

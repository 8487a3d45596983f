namespace Whale.Shooters.EscapeShooter;

static class Props
{
    /// <summary>Seen from above; it turns around its middle and shoots up.</summary>
    public static readonly Art Launcher = Art.Svg(100, 100, """
        <rect x="35" y="2" width="30" height="44" rx="9" fill="#E5E0FF"/><rect x="35" y="2" width="30" height="12" rx="6" fill="#FF7A58"/>
        <path fill="#FFF" opacity="0.7" d="M41 18H46V40H41Z"/>
        <circle cx="50" cy="56" r="34" fill="#5A34C4"/><circle cx="50" cy="54" r="33" fill="#9B6DFF"/>
        <path fill="#FFF" opacity="0.35" d="M26 48Q30 30 48 27Q34 36 32 50Z"/>
        <circle cx="39" cy="54" r="7.5" fill="#FFF"/><circle cx="61" cy="54" r="7.5" fill="#FFF"/>
        <circle cx="39" cy="51.5" r="4" fill="#22385C"/><circle cx="61" cy="51.5" r="4" fill="#22385C"/>
        <path fill="none" stroke="#FFF" stroke-width="4" stroke-linecap="round" d="M41 70Q50 77 59 70"/>
        """);
}

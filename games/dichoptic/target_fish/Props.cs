namespace Whale.Dichoptic.TargetFish;

/// <summary>Pictures of the fish, which face right and differ only in their patterns.</summary>
static class Props
{
    public static readonly Art[] Fish =
    [
        FishWith("""<path fill="none" stroke="#FFF" stroke-width="11" d="M58 21Q48 50 58 79M82 14Q92 50 82 86"/>"""),
        FishWith("""
            <g fill="#FFF"><circle cx="54" cy="38" r="7.5"/><circle cx="72" cy="28" r="7.5"/><circle cx="67" cy="52" r="7.5"/>
            <circle cx="50" cy="60" r="6.5"/><circle cx="88" cy="44" r="6.5"/><circle cx="74" cy="74" r="7.5"/><circle cx="93" cy="68" r="6"/></g>
            """),
        FishWith("""<path fill="none" stroke="#FFF" stroke-width="10" d="M38 38Q70 28 98 34M36 56Q70 66 112 62"/>"""),
    ];

    /// <param name="pattern">SVG elements of the pattern on the fish.</param>
    static Art FishWith(string pattern) => Art.Svg(143, 100, $"""
        <g fill="#FF7A3D" stroke="#C4481B" stroke-width="5" stroke-linejoin="round">
            <path d="M42 50L8 22Q20 50 8 78Z"/><path d="M60 20Q74 0 98 16Z"/><path d="M62 80Q70 98 88 84Z"/>
            <path fill="#FF9A3D" d="M30 50Q52 12 88 12Q122 14 137 50Q122 86 88 88Q52 88 30 50Z"/>
        </g>
        {pattern}
        <path fill="#FF7A3D" d="M74 52Q62 64 74 70Q86 66 90 54Z"/>
        <circle cx="113" cy="42" r="9" fill="#FFF"/><circle cx="115" cy="42" r="5.5" fill="#22385C"/>
        <path fill="none" stroke="#C4481B" stroke-width="4" stroke-linecap="round" d="M120 62Q126 62 129 57"/>
        """);
}

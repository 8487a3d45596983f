namespace Whale.Dichoptic.SwingingCannon;

/// <summary>
/// Pictures of the cannon, monsters and balls. Monsters and balls are white and grey, so that they look bright through the red and blue
/// glasses.
/// </summary>
static class Props
{
    public static readonly Art Ball = Art.Svg(20, 20, """<circle cx="10" cy="10" r="10" fill="#FFF"/>""");

    public static readonly Art[] Monsters =
    [
        // A monster with one eye, horns and teeth.
        Art.Svg(100, 100, """
            <path fill="#BBB" d="M20 34Q4 22 10 4Q22 8 36 20ZM80 34Q96 22 90 4Q78 8 64 20Z"/>
            <path fill="#FFF" d="M50 14C78 14 92 34 92 58C92 76 88 92 82 92C76 92 74 82 66 82C58 82 57 92 50 92C43 92 42 82 34 82C26 82 24 92 18 92C12 92 8 76 8 58C8 34 22 14 50 14Z"/>
            <circle cx="50" cy="42" r="17" fill="#222"/><circle cx="56" cy="36" r="6" fill="#FFF"/>
            <path fill="#222" d="M30 66H70Q66 78 50 78Q34 78 30 66Z"/><path fill="#FFF" d="M36 66L41 73L46 66ZM54 66L59 73L64 66Z"/>
            """),
        // A monster with wings.
        Art.Svg(100, 100, """
            <path fill="#BBB" d="M30 30Q18 8 0 10Q8 22 1 34Q10 38 6 52Q16 52 20 66ZM70 30Q82 8 100 10Q92 22 99 34Q90 38 94 52Q84 52 80 66Z"/>
            <path fill="#FFF" d="M27 6L41 20H59L73 6Q84 32 84 54Q84 94 50 94Q16 94 16 54Q16 32 27 6Z"/>
            <circle cx="36" cy="45" r="12" fill="#222"/><circle cx="64" cy="45" r="12" fill="#222"/>
            <circle cx="40" cy="41" r="4" fill="#FFF"/><circle cx="68" cy="41" r="4" fill="#FFF"/>
            <path fill="#222" d="M34 67Q50 79 66 67Q63 82 50 82Q37 82 34 67Z"/>
            """),
        // A monster with feelers and three eyes.
        Art.Svg(100, 100, """
            <path fill="none" stroke="#BBB" stroke-width="6" stroke-linecap="round" d="M36 30Q32 14 20 10M64 30Q68 14 80 10"/>
            <circle cx="19" cy="10" r="8" fill="#FFF"/><circle cx="81" cy="10" r="8" fill="#FFF"/>
            <path fill="#BBB" d="M22 78H40V96H26Q20 96 22 78ZM78 78H60V96H74Q80 96 78 78Z"/>
            <rect x="8" y="26" width="84" height="62" rx="30" fill="#FFF"/>
            <circle cx="28" cy="50" r="8" fill="#222"/><circle cx="50" cy="44" r="10" fill="#222"/><circle cx="72" cy="50" r="8" fill="#222"/>
            <circle cx="53" cy="41" r="3.5" fill="#FFF"/>
            <path fill="none" stroke="#222" stroke-width="5" stroke-linecap="round" d="M34 69Q50 80 66 69"/>
            """),
    ];

    /// <summary>
    /// The barrel of the cannon, which rotates around the middle of the picture. It is purple, so that both eyes see it through the red
    /// and blue glasses.
    /// </summary>
    public static readonly Art Barrel = Art.Svg(110, 360, """
        <path fill="#7D5A7D" d="M20 30H90L98 190Q98 240 55 240Q12 240 12 190Z"/>
        <path fill="#B98FB9" d="M20 30H80L86 190Q86 232 50 232Q12 232 12 190Z"/>
        <rect x="28" y="50" width="12" height="130" rx="6" fill="#E3C2E3"/>
        <rect x="10" y="10" width="90" height="30" rx="12" fill="#F2DFF2"/>
        <rect x="10" y="110" width="90" height="18" rx="8" fill="#F2DFF2"/>
        """);

    public static readonly Art Wheel = Art.Svg(100, 100, """
        <circle cx="50" cy="50" r="49" fill="#7D5A7D"/><circle cx="50" cy="50" r="38" fill="#E3C2E3"/>
        <path stroke="#7D5A7D" stroke-width="9" d="M50 12V88M12 50H88M23 23L77 77M77 23L23 77"/>
        <circle cx="50" cy="50" r="14" fill="#F2DFF2"/><circle cx="50" cy="50" r="6" fill="#7D5A7D"/>
        """);

    public static readonly Art Tower = Art.Svg(170, 300, """
        <path fill="#2A4270" d="M0 0H16V12H30V0H46V20H124V0H140V12H154V0H170V46L158 60V300H12V60L0 46Z"/>
        <path fill="#1D3054" d="M0 38H170V46L158 60H12L0 46Z"/>
        <path fill="#3A5588" d="M26 92H58V106H26ZM92 124H128V138H92ZM40 160H72V174H40ZM104 196H136V210H104Z"/>
        """);
}

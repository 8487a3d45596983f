namespace Whale.TapGames.TowerStacking;

/// <summary>What the tower is built of, in another colour on each floor.</summary>
static class Props
{
    static readonly (string Light, string Dark)[] Paints =
        [("#FF7A58", "#D9502E"), ("#FFC531", "#DB960F"), ("#7CC94F", "#559C2E"), ("#4D96FF", "#2A6AD0"), ("#9B6DFF", "#7344D6"), ("#FF70A5", "#DB447E")];

    public static readonly Art[] Pillars = [.. Paints.Select(paint => Art.Svg(130, 270, $"""
        <rect width="130" height="270" rx="12" fill="{paint.Dark}"/><rect width="112" height="270" rx="12" fill="{paint.Light}"/>
        <rect x="6" y="6" width="100" height="18" rx="9" fill="#FFF" opacity="0.35"/>
        <g fill="#FFF"><path d="M26 126V78A30 30 0 0 1 86 78V126Z"/><rect x="26" y="158" width="60" height="70" rx="8"/></g>
        <g fill="#7FD3FF"><path d="M34 118V78A22 22 0 0 1 78 78V118Z"/><rect x="34" y="166" width="44" height="54" rx="4"/></g>
        <path stroke="#FFF" stroke-width="6" d="M56 58V120M34 92H78M56 164V222M34 193H78"/>
        """))];

    public static readonly Art[] Platforms = [.. Paints.Select(paint => Art.Svg(560, 80, $"""
        <rect width="560" height="80" rx="14" fill="{paint.Dark}"/><rect width="560" height="60" rx="14" fill="{paint.Light}"/>
        <rect x="10" y="7" width="540" height="12" rx="6" fill="#FFF" opacity="0.4"/>
        <path fill="none" stroke="#FFF" stroke-width="10" stroke-linecap="round" stroke-dasharray="0.1 40" d="M40 40H530"/>
        """))];

    public static readonly Art Ground = Art.Svg(900, 130, """
        <rect width="900" height="130" rx="24" fill="#A87B52"/><path fill="#7C5535" d="M0 96H900V106Q900 130 876 130H24Q0 130 0 106Z"/>
        <path fill="#4FAE4A" d="M0 24Q0 0 24 0H876Q900 0 900 24V44q-30 26 -60 0t-60 0t-60 0t-60 0t-60 0t-60 0t-60 0t-60 0t-60 0t-60 0t-60 0t-60 0t-60 0t-60 0t-60 0Z"/>
        """);
}

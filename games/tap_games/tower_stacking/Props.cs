namespace Whale.TapGames.TowerStacking;

/// <summary>Pictures of the pillars and platforms, in a different colour for each floor.</summary>
static class Props
{
    static readonly (string Light, string Dark)[] Paints =
    [
        ("#FF7A58", "#D9502E"), ("#FFC531", "#DB960F"), ("#7CC94F", "#559C2E"),
        ("#4D96FF", "#2A6AD0"), ("#9B6DFF", "#7344D6"), ("#FF70A5", "#DB447E"),
    ];

    static readonly string[] TenantEmojis =
    [
        "cat-face", "dog-face", "rabbit-face", "monkey-face", "pig-face", "tiger-face", "mouse-face", "cow-face",
    ];

    /// <summary>Each pillar is a narrow house. It has an arched window for an animal, and a smaller window with four panes below.</summary>
    public static readonly Art[] Pillars = [.. Paints.Select(paint => Art.Svg(130, 270, $"""
        <rect width="130" height="270" rx="12" fill="{paint.Dark}"/><rect width="112" height="270" rx="12" fill="{paint.Light}"/>
        <rect x="6" y="6" width="100" height="18" rx="9" fill="#FFF" opacity="0.35"/>
        <g fill="#FFF"><path d="M10 144V78A46 46 0 0 1 102 78V144Z"/><rect x="26" y="172" width="60" height="70" rx="8"/></g>
        <path fill="#245C8F" d="M18 136V78A38 38 0 0 1 94 78V136Z"/><rect x="34" y="180" width="44" height="54" rx="4" fill="#7FD3FF"/>
        <path stroke="#FFF" stroke-width="6" d="M56 178V236M34 207H78"/>
        """))];

    public static readonly Art[] Platforms = [.. Paints.Select(paint => Art.Svg(560, 80, $"""
        <rect width="560" height="80" rx="14" fill="{paint.Dark}"/><rect width="560" height="60" rx="14" fill="{paint.Light}"/>
        <rect x="10" y="7" width="540" height="12" rx="6" fill="#FFF" opacity="0.4"/>
        <path fill="none" stroke="#FFF" stroke-width="10" stroke-linecap="round" stroke-dasharray="0.1 40" d="M40 40H530"/>
        """))];

    /// <summary>Animals that look out of the windows of the pillars.</summary>
    public static readonly Art[] Tenants = [.. TenantEmojis.Select(Art.Emoji)];

    /// <summary>Rare animals that reward a child for a high tower. Each lives on top of the floor with this number.</summary>
    public static readonly IReadOnlyDictionary<int, Art> Rewards = new Dictionary<int, Art>
    {
        [3] = Art.Emoji("mammoth"),
        [5] = Art.Emoji("phoenix-bird"),
        [10] = Art.Emoji("t-rex"),
        [20] = Art.Emoji("dragon"),
        [50] = Art.Emoji("spouting-whale"),
    };

    /// <summary>
    /// Offset from the centre of a pillar to the animal in its arched window, in world units. In the pictures, a world unit is 100 long.
    /// </summary>
    public static readonly Vector2 Window = new(-0.09f, 0.36f);

    /// <summary>
    /// A stone terrace on which the tower stands. Its rectangle is taller than the picture, so that only its upper corners are round.
    /// </summary>
    public static readonly Art Terrace = Art.Svg(900, 130, """
        <rect width="900" height="150" rx="18" fill="#B9A58C"/><rect width="900" height="34" rx="17" fill="#F3E6CF"/>
        <path stroke="#9A866C" stroke-width="5" d="M0 80H900M110 34V80M290 34V80M470 34V80M650 34V80M830 34V80M20 80V130M200 80V130M380 80V130M560 80V130M740 80V130"/>
        """);
}

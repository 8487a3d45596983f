namespace Whale.Dichoptic.TargetFish;

/// <summary>
/// Pictures of the fish, which face right and differ only in their patterns. These are dark and wide, so that even a weak eye can tell them
/// apart.
/// </summary>
static class Props
{
    /// <summary>Outline of the body, without the tail and the fins.</summary>
    const string Body = "M30 50Q52 12 88 12Q122 14 137 50Q122 86 88 88Q52 88 30 50Z";

    public static readonly Art[] Fish =
    [
        FishWith("""<path fill="none" stroke="#22385C" stroke-width="16" d="M56 10Q48 50 56 90M86 5Q98 50 86 95"/>"""),
        FishWith("""
            <g fill="#22385C">
                <circle cx="52" cy="42" r="10"/><circle cx="82" cy="28" r="10"/>
                <circle cx="62" cy="68" r="10"/><circle cx="98" cy="69" r="10"/>
            </g>
            """),
        FishWith("""<path fill="none" stroke="#22385C" stroke-width="16" d="M20 48Q70 40 140 42"/>"""),
    ];

    /// <param name="pattern">SVG elements of the pattern. Only the parts on the body are visible.</param>
    static Art FishWith(string pattern) => Art.Svg(143, 100, $"""
        <clipPath id="body"><path d="{Body}"/></clipPath>
        <g fill="#FF7A3D" stroke="#C4481B" stroke-width="5" stroke-linejoin="round">
            <path d="M42 50L8 22Q20 50 8 78Z"/><path d="M60 20Q74 0 98 16Z"/><path d="M62 80Q70 98 88 84Z"/>
            <path fill="#FF9A3D" d="{Body}"/>
        </g>
        <g clip-path="url(#body)">{pattern}</g>
        <path fill="#FF7A3D" d="M74 52Q62 64 74 70Q86 66 90 54Z"/>
        <circle cx="113" cy="42" r="9" fill="#FFF"/><circle cx="115" cy="42" r="5.5" fill="#22385C"/>
        <path fill="none" stroke="#C4481B" stroke-width="4" stroke-linecap="round" d="M120 62Q126 62 129 57"/>
        """);
}

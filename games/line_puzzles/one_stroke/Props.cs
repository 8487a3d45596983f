namespace Whale.LinePuzzles.OneStroke;

static class Props
{
    /// <summary>White and grey, so that it can be tinted in the colour of the path.</summary>
    public static readonly Art Stone = Art.Svg(100, 100, """
        <rect x="2" y="6" width="96" height="92" rx="24" fill="#C8C8C8"/><rect x="2" y="2" width="96" height="88" rx="24" fill="#FFF"/>
        """);

    const string Eyes = """
        <g fill="#FFF" stroke="#22385C" stroke-width="3"><circle cx="38" cy="79" r="9"/><circle cx="62" cy="79" r="9"/></g>
        <g fill="#22385C"><circle cx="38" cy="82" r="5"/><circle cx="62" cy="82" r="5"/></g>
        """;

    /// <summary>A ladybird, a turtle, a bee, a mouse, a chick and a crab, seen from above. Their heads are at the bottom.</summary>
    public static readonly Art[] Animals =
    [
        Animal("""
            <circle cx="50" cy="78" r="20" fill="#33415F"/><circle cx="50" cy="44" r="38" fill="#FF3F56"/><path d="M50 6V82"/>
            <g fill="#22385C" stroke="none">
            <circle cx="32" cy="30" r="7"/><circle cx="68" cy="30" r="7"/><circle cx="28" cy="54" r="7"/><circle cx="72" cy="54" r="7"/>
            </g>
            """),
        Animal("""
            <g fill="#8FD46A">
            <circle cx="18" cy="24" r="11"/><circle cx="82" cy="24" r="11"/><circle cx="18" cy="66" r="11"/><circle cx="82" cy="66" r="11"/>
            <circle cx="50" cy="80" r="18"/>
            </g>
            <circle cx="50" cy="44" r="36" fill="#3FA65A"/><path fill="#6CC97A" d="M50 22L69 33V55L50 66L31 55V33Z"/>
            """),
        Animal("""
            <g fill="#D6F1FF"><ellipse cx="17" cy="40" rx="16" ry="24"/><ellipse cx="83" cy="40" rx="16" ry="24"/></g>
            <ellipse cx="50" cy="48" rx="30" ry="43" fill="#FFCB1F"/><path stroke-width="10" d="M24 28H76M22 50H78"/>
            """),
        Animal("""
            <path fill="none" stroke="#FF9EC0" stroke-width="7" d="M50 18Q30 8 44 2"/><ellipse cx="50" cy="52" rx="32" ry="40" fill="#AEBBD0"/>
            <g fill="#FFB8D0"><circle cx="22" cy="62" r="14"/><circle cx="78" cy="62" r="14"/><circle cx="50" cy="94" r="5"/></g>
            """),
        Animal("""
            <path fill="#FF9A2E" d="M36 82H64L50 99Z"/><ellipse cx="50" cy="42" rx="36" ry="38" fill="#FFE066"/>
            <path fill="#FFD034" d="M16 30Q30 44 22 66Q8 52 16 30M84 30Q70 44 78 66Q92 52 84 30"/><circle cx="50" cy="72" r="22" fill="#FFE066"/>
            """),
        Animal("""
            <g fill="#FF7A58"><circle cx="12" cy="72" r="12"/><circle cx="88" cy="72" r="12"/></g>
            <path fill="none" stroke-width="6" d="M14 34L2 26M14 48H1M86 34L98 26M86 48H99"/>
            <ellipse cx="50" cy="48" rx="40" ry="36" fill="#FF7A58"/>
            """),
    ];

    static Art Animal(string body) => Art.Svg(100, 100, $"""
        <g stroke="#22385C" stroke-width="4" stroke-linejoin="round" stroke-linecap="round">{body}</g>{Eyes}
        """);
}

namespace Whale.TapGames.BallGap;

/// <summary>Pictures of the long caterpillars, with their heads at the top.</summary>
static class Props
{
    /// <summary>Size of the pictures <see cref="Purple"/> and <see cref="Green"/>.</summary>
    public static readonly Vector2 CaterpillarSize = new(180, 1150);

    public static readonly Art Purple = Body("#9B6DFF", "#7A4FE0");
    public static readonly Art Green = Body("#7CC94F", "#55A62F");

    public static readonly Art Face = Art.Svg(100, 100, """
        <g fill="#FFF" stroke="#22385C" stroke-width="4"><circle cx="30" cy="40" r="20"/><circle cx="70" cy="40" r="20"/></g>
        <circle cx="35" cy="42" r="9" fill="#22385C"/><circle cx="75" cy="42" r="9" fill="#22385C"/>
        <circle cx="38" cy="38" r="3" fill="#FFF"/><circle cx="78" cy="38" r="3" fill="#FFF"/>
        <path fill="#8C1F3F" stroke="#22385C" stroke-width="4" stroke-linejoin="round" d="M30 70H70Q68 94 50 94Q32 94 30 70Z"/>
        <path fill="#FF8FA3" d="M38 86Q50 76 62 86Q56 92 50 92Q44 92 38 86Z"/>
        """);

    /// <summary>Draws a body of rings in two alternating colours.</summary>
    static Art Body(string color, string shade)
    {
        // The rings are drawn from the tail to the head, so that each ring overlaps the one below.
        var rings = "";
        for (var i = 10; i >= 0; i--) rings += Ring(90 + i * 105, i % 2 == 0 ? color : shade);
        return Art.Svg(CaterpillarSize.X, CaterpillarSize.Y, $"""
            <path fill="none" stroke="#22385C" stroke-width="7" stroke-linecap="round" d="M60 24Q52 8 40 8M120 24Q128 8 140 8"/>
            <g stroke="#22385C" stroke-width="6">{rings}</g>
            """);
    }

    /// <summary>Draws one ring of the body, with its two feet.</summary>
    static string Ring(float y, string color) => $"""
        <ellipse cx="14" cy="{y + 20}" rx="12" ry="9" fill="#FFB02E"/><ellipse cx="166" cy="{y + 20}" rx="12" ry="9" fill="#FFB02E"/>
        <rect x="14" y="{y - 76}" width="152" height="152" rx="70" fill="{color}"/>
        """;
}

namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Pictures of the objects on the field.</summary>
static class Props
{
    public static readonly Art Ball = Art.Emoji("soccer-ball"), Goal = Art.Emoji("goal-net");

    /// <summary>Indexed by team.</summary>
    public static readonly Art[] Flags = [.. zmzqTeamsManager.Countries.Select(Art.Flag)];

    /// <summary>
    /// Pictures of the discs with the teams' flags. Indexed by side (0 for left) and team.
    /// </summary>
    public static readonly Art[][] Discs = [Coins(Theme.Coral), Coins(Theme.Blue)];

    public static readonly Art Post = Art.Svg(20, 20, """<circle cx="10" cy="10" r="10" fill="#9DB2C9"/><circle cx="10" cy="9" r="8.4" fill="#FFF"/>""");

    /// <summary>White, so that any tint works.</summary>
    public static readonly Art Arrow = Art.Svg(100, 50, """<path fill="#FFF" stroke="#24365C" stroke-width="3" stroke-linejoin="round" d="M4 18L60 14V4L96 25L60 46V36L4 32Z"/>""");

    public static readonly Art GoalBanner = Art.Svg(100, 30, """
        <path fill="#D14A2C" d="M0 8H16V30H0L6 19ZM100 8H84V30H100L94 19Z"/>
        <rect x="9" width="82" height="25" rx="4" fill="#FF7A58"/><rect x="11" y="2" width="78" height="21" rx="3" fill="none" stroke="#FFD23F" stroke-width="1"/>
        """);

    /// <summary>Lights on the scoreboard: one for a penalty kick that hasn't been taken yet, and one for a kick that has missed.</summary>
    public static readonly Art NoKick = Light("#2B6E38", ""), MissedKick = Light("#FFF", """<path stroke="#FF5A5F" stroke-width="16" stroke-linecap="round" d="M32 32L68 68M68 32L32 68"/>""");

    /// <summary>Pictures for the result of a match.</summary>
    public static readonly Art Won = Art.Emoji("trophy"), Lost = Art.Emoji("robot"), Draw = Art.Emoji("handshake");

    /// <summary>Pictures of the formations, indexed by side (0 for left) and formation.</summary>
    public static readonly Art[][] Formations = [Halves("#FF7A58", "1 0 0 1 0 0"), Halves("#4C94FF", "-1 0 0 1 100 0")];

    /// <summary>Icons of the football fields: grass, beach and snow.</summary>
    public static readonly Art[] Fields = [Art.Emoji("seedling"), Art.Emoji("beach-with-umbrella"), Art.Emoji("snowflake")];

    static Art[] Halves(string color, string turn) =>
        [.. Enumerable.Range(0, zmzqFormationManager.formations).Select(formation => Half(formation, color, turn))];

    static Art Half(int formation, string color, string turn)
    {
        var discs = Enumerable.Range(0, 5).Select(disc => zmzqFormationManager.getPositionInFormation(formation, disc))
            .Select(position => $"""<circle cx="{90 + position.X * 5.2f:0.#}" cy="{50 - (position.Y + 0.75f) * 6:0.#}" r="8" fill="{color}" stroke="#FFF" stroke-width="2.4"/>""");
        return Art.Svg(100, 100, $"""
            <rect width="100" height="100" rx="14" fill="#4E9E3B"/>
            <g transform="matrix({turn})">
              <path fill="none" stroke="#FFF" stroke-width="2.4" opacity="0.8" d="M92 8V92M4 30H20V70H4"/>{string.Concat(discs)}
            </g>
            """);
    }

    static Art Light(string color, string sign) => Art.Svg(100, 100, $"""<circle cx="50" cy="50" r="43" fill="{color}" stroke="#FFF" stroke-width="9"/>{sign}""");

    static Art[] Coins(Color color) => [.. Flags.Select(flag => flag.InBubble(color, 0.62f))];
}

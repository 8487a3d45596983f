namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Pictures of the objects on the field.</summary>
static class Props
{
    public static readonly Art Ball = Art.Emoji("soccer-ball");
    public static readonly Art Goal = Art.Emoji("goal-net");

    /// <summary>The flags of the teams, indexed by team.</summary>
    public static readonly Art[] Flags = [.. zmzqTeamsManager.Countries.Select(Art.Flag)];

    /// <summary>Pictures of the discs with the teams' flags, indexed by side (0 for left) and team.</summary>
    public static readonly Art[][] Discs = [DiscsOf(Theme.Coral), DiscsOf(Theme.Blue)];

    public static readonly Art Post = Art.Svg(20, 20, """<circle cx="10" cy="10" r="10" fill="#9DB2C9"/><circle cx="10" cy="9" r="8.4" fill="#FFF"/>""");

    /// <summary>The arrow is white, so that it can be tinted in any colour.</summary>
    public static readonly Art Arrow = Art.Svg(100, 50, """
        <path fill="#FFF" stroke="#24365C" stroke-width="3" stroke-linejoin="round" d="M4 18L60 14V4L96 25L60 46V36L4 32Z"/>
        """);

    public static readonly Art GoalBanner = Art.Svg(100, 30, """
        <path fill="#D14A2C" d="M0 8H16V30H0L6 19ZM100 8H84V30H100L94 19Z"/>
        <rect x="9" width="82" height="25" rx="4" fill="#FF7A58"/><rect x="11" y="2" width="78" height="21" rx="3" fill="none" stroke="#FFD23F" stroke-width="1"/>
        """);

    /// <summary>A light on the scoreboard for a penalty kick that hasn't been taken yet.</summary>
    public static readonly Art NoKick = Light("#2B6E38", sign: "");

    /// <summary>A light on the scoreboard for a penalty kick that has missed.</summary>
    public static readonly Art MissedKick = Light("#FFF", sign: """
        <path stroke="#FF5A5F" stroke-width="16" stroke-linecap="round" d="M32 32L68 68M68 32L32 68"/>
        """);

    // Pictures for the result of a match: the child has won, the computer has won, or nobody.
    public static readonly Art Trophy = Art.Emoji("trophy");
    public static readonly Art Computer = Art.Emoji("robot");
    public static readonly Art Handshake = Art.Emoji("handshake");

    /// <summary>Pictures of the formations, indexed by side (0 for left) and formation.</summary>
    public static readonly Art[][] Formations =
    [
        FormationsOf("#FF7A58", transform: "1 0 0 1 0 0"),
        FormationsOf("#4C94FF", transform: "-1 0 0 1 100 0"), // mirrored
    ];

    /// <summary>Icons of the football fields: grass, beach and snow.</summary>
    public static readonly Art[] Fields = [Art.Emoji("seedling"), Art.Emoji("beach-with-umbrella"), Art.Emoji("snowflake")];

    static Art[] FormationsOf(string discColor, string transform)
    {
        var formationIndices = Enumerable.Range(0, zmzqFormationManager.formations);
        return [.. formationIndices.Select(formation => FormationPicture(formation, discColor, transform))];
    }

    /// <summary>Draws the discs of a formation on their half of the field.</summary>
    /// <param name="transform">Values of an SVG matrix.</param>
    static Art FormationPicture(int formation, string discColor, string transform)
    {
        var discs = Enumerable.Range(0, 5).Select(disc =>
        {
            var position = zmzqFormationManager.getPositionInFormation(formation, disc);
            // The halfway line is near the right edge of the picture. Positions to the left of this line have a negative X.
            var x = 90 + position.X * 5.2f;
            var heightAboveCenter = position.Y - zmzqFormationManager.yFixer;
            var y = 50 - heightAboveCenter * 6;
            return $"""<circle cx="{x:0.#}" cy="{y:0.#}" r="8" fill="{discColor}" stroke="#FFF" stroke-width="2.4"/>""";
        });
        return Art.Svg(100, 100, $"""
            <rect width="100" height="100" rx="14" fill="#4E9E3B"/>
            <g transform="matrix({transform})">
              <path fill="none" stroke="#FFF" stroke-width="2.4" opacity="0.8" d="M92 8V92M4 30H20V70H4"/>{string.Concat(discs)}
            </g>
            """);
    }

    static Art Light(string color, string sign) => Art.Svg(100, 100, $"""
        <circle cx="50" cy="50" r="43" fill="{color}" stroke="#FFF" stroke-width="9"/>{sign}
        """);

    static Art[] DiscsOf(Color color) => [.. Flags.Select(flag => flag.InBubble(color, 0.62f))];
}

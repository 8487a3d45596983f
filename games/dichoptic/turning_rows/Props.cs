namespace Whale.Dichoptic.TurningRows;

static class Props
{
    /// <summary>Three pictures for each level. From level to level, it gets harder to see how the pictures are rotated.</summary>
    public static readonly Art[][] Pictures =
    [
        [
            // A sweet, a rolling pin and a leaf.
            Item("""
                <path fill="#FF70A5" stroke="#D94B84" stroke-width="3" stroke-linejoin="round" d="M28 50L4 30V70ZM72 50L96 30V70Z"/>
                <ellipse cx="50" cy="50" rx="29" ry="20" fill="#FF70A5" stroke="#D94B84" stroke-width="3"/>
                <path fill="none" stroke="#FFF" stroke-width="6" stroke-linecap="round" d="M40 37Q46 50 40 63M60 63Q54 50 60 37"/>
                """),
            Item("""
                <rect x="2" y="43" width="96" height="14" rx="7" fill="#A9683B"/>
                <rect x="18" y="33" width="64" height="34" rx="10" fill="#F2B45C" stroke="#C9853A" stroke-width="3"/>
                <path stroke="#C9853A" stroke-width="3" stroke-linecap="round" d="M30 44H54M46 56H70"/>
                """),
            Item("""
                <path fill="#5DBB46" stroke="#3F9436" stroke-width="3" stroke-linejoin="round" d="M2 50Q50 6 98 50Q50 94 2 50Z"/>
                <path fill="none" stroke="#3F9436" stroke-width="4" stroke-linecap="round" d="M12 50H88M36 50L46 36M36 50L46 64M64 50L54 36M64 50L54 64"/>
                """),
        ],
        [
            // An American football, a lemon and a plaster.
            Item("""
                <ellipse cx="50" cy="50" rx="46" ry="30" fill="#B9693A" stroke="#8A4A25" stroke-width="3"/>
                <path fill="none" stroke="#FFF" stroke-width="6" stroke-linecap="round" d="M28 50H72M36 42V58M50 42V58M64 42V58"/>
                """),
            Item("""
                <path fill="#FFD23F" stroke="#E0A400" stroke-width="3" stroke-linejoin="round"
                    d="M5 50Q10 42 17 40Q30 20 50 20Q70 20 83 40Q90 42 95 50Q90 58 83 60Q70 80 50 80Q30 80 17 60Q10 58 5 50Z"/>
                """),
            Item("""
                <rect x="8" y="26" width="84" height="48" rx="24" fill="#F3B88A" stroke="#CF8A57" stroke-width="3"/>
                <rect x="35" y="28" width="30" height="44" fill="#FFE2C8"/>
                <g fill="#CF8A57"><circle cx="23" cy="42" r="3"/><circle cx="23" cy="58" r="3"/><circle cx="77" cy="42" r="3"/><circle cx="77" cy="58" r="3"/></g>
                """),
        ],
        [
            // A no-entry sign, the head of a screw and a button.
            Disc("#FF3B5C", "#C41F3E", """<path fill="#FFF" d="M8 35H92Q98 50 92 65H8Q2 50 8 35Z"/>"""),
            Disc("#9DB2C9", "#6B83A8", """<rect x="10" y="42" width="80" height="16" rx="4" fill="#3F5573"/>"""),
            Disc("#4D96FF", "#2A6BC9", """<circle cx="32" cy="50" r="10" fill="#17427F"/><circle cx="68" cy="50" r="10" fill="#17427F"/>"""),
        ],
        [
            // A tennis ball, and two discs with stripes.
            Disc("#C8E34B", "#8FA827", """<path fill="none" stroke="#FFF" stroke-width="7" d="M14 22Q50 50 86 22M14 78Q50 50 86 78"/>"""),
            Disc("#C98545", "#8F5727", """<path stroke="#5E3414" stroke-width="6" stroke-linecap="round" d="M20 34H80M14 50H86M20 66H80"/>"""),
            Disc("#9B6DFF", "#6B40C9", """<path stroke="#FFF" stroke-width="5" d="M24 23H76M13 36.5H87M8 50H92M13 63.5H87M24 77H76"/>"""),
        ],
    ];

    /// <summary>Number of corners in the outline of a burr: the tips of twelve thorns, and the points between them.</summary>
    const int BurrCorners = 24;

    /// <summary>A thorny rope. The round ends if a row of pictures touches the rope.</summary>
    public static readonly Art Rope = Art.Svg(2516, 60, $"""
        <path stroke="#FFF" stroke-width="8" d="M4 30H2512"/>{string.Concat(Enumerable.Range(0, 18).Select(Burr))}
        """);

    /// <summary>Returns the SVG elements of a burr, a ball with twelve thorns.</summary>
    /// <param name="index">Index of the burr on the rope, from left to right.</param>
    static string Burr(int index)
    {
        var x = index * 140 + 68;
        var outline = string.Concat(Enumerable.Range(0, BurrCorners).Select(BurrCorner));
        return $"""
            <g transform="translate({x} 30)"><path fill="#FF5A4D" stroke="#A81E2B" stroke-width="3" stroke-linejoin="round"
                d="{outline}Z"/><circle r="9" fill="#FFB3A8"/></g>
            """;
    }

    /// <summary>Returns the SVG command for a corner of a burr's outline. Every other corner is the tip of a thorn.</summary>
    static string BurrCorner(int corner)
    {
        var isTip = corner % 2 == 0;
        var distanceFromCenter = isTip ? 28 : 17;
        var position = Angles.Direction(corner * 360 / BurrCorners) * distanceFromCenter;
        var command = corner == 0 ? 'M' : 'L';
        return $"{command}{position.X:0.0} {position.Y:0.0}";
    }

    static Art Item(string elements) => Art.Svg(100, 100, elements);

    static Art Disc(string color, string rimColor, string mark) => Item($"""
        <circle cx="50" cy="50" r="45" fill="{color}"/>{mark}<circle cx="50" cy="50" r="45" fill="none" stroke="{rimColor}" stroke-width="4"/>
        """);
}

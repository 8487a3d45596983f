namespace Whale.Shooters.RivalShooter;

/// <summary>Pictures of the panda's ships, and of everything that they meet.</summary>
static class Props
{
    static readonly Color PowerTeal = Color.Hex("#2A9D9D");

    /// <summary>Pictures of the ship, one for each level. Each level adds a part to the ship.</summary>
    public static readonly Art[] Ships =
    [
        Ship("#4FC3FF", "#2388D0", ""),
        Ship("#5BE07A", "#2CA852", Wings),
        Ship("#FF7AB0", "#D63F7F", Wings + Boosters),
        Ship("#FFCB3C", "#E08E12", Wings + Boosters + Crown),
    ];

    public static readonly Art Bullet = Art.Svg(20, 44, """
        <rect width="20" height="44" rx="10" fill="#FFD23F"/>
        <rect x="5" y="5" width="10" height="30" rx="5" fill="#FFF"/>
        """);

    public static readonly Art Laser = Art.Svg(30, 120, """
        <clipPath id="laser"><rect width="30" height="120" rx="15"/></clipPath>
        <g clip-path="url(#laser)">
            <rect x="0" width="6" height="120" fill="#FF5B6E"/>
            <rect x="6" width="6" height="120" fill="#FFB02E"/>
            <rect x="12" width="6" height="120" fill="#FFF27A"/>
            <rect x="18" width="6" height="120" fill="#5BE07A"/>
            <rect x="24" width="6" height="120" fill="#4FC3FF"/>
        </g>
        """);

    public static readonly Art EnemyBullet = Art.Svg(40, 40, """
        <circle cx="20" cy="20" r="20" fill="#FF3B5C"/>
        <circle cx="20" cy="20" r="11" fill="#FFD9DF"/>
        """);

    public static readonly Art GreenSaucer = Saucer("#7BE05A", "#3E9E2C", """<path d="M42 40Q50 47 58 40"/>""");
    public static readonly Art OrangeSaucer = Saucer("#FF9B3D", "#D0621B", """<circle cx="50" cy="42" r="3"/>""");
    public static readonly Art PurpleSaucer = Saucer("#C07BFF", "#8238CC", """<path d="M42 42H58M36 22L46 26M64 22L54 26"/>""");

    public static readonly Art Meteor = Art.Svg(100, 100, """
        <path fill="#5C4A78" d="M50 2L76 8L94 30L98 56L84 84L56 98L28 92L6 72L2 42L20 14Z"/>
        <path fill="#A48BC4" d="M50 6L73 12L90 32L93 55L80 80L55 93L30 88L10 69L7 43L23 17Z"/>
        <path fill="#8870AB" d="M73 12L90 32L93 55L80 80L55 93L30 88Q78 76 73 12Z"/>
        <circle cx="28" cy="32" r="8" fill="#8870AB"/><circle cx="66" cy="24" r="6" fill="#8870AB"/>
        <path fill="none" stroke="#35254F" stroke-width="4.5" stroke-linecap="round" d="M28 52Q35 59 42 52M58 52Q65 59 72 52M44 70H56"/>
        """);

    public static readonly Art ShieldBubble = Art.Svg(100, 100, """
        <circle cx="50" cy="50" r="47" fill="#7FF3FF" fill-opacity="0.2" stroke="#7FF3FF" stroke-width="4"/>
        <path fill="none" stroke="#FFF" stroke-width="4" stroke-linecap="round" d="M14 36Q22 19 38 13"/>
        """);

    public static readonly Art FireRatePowerUp = Art.Emoji("high-voltage").InBubble(PowerTeal);
    public static readonly Art ShieldPowerUp = Art.Emoji("shield").InBubble(PowerTeal);
    public static readonly Art RainbowPowerUp = Art.Emoji("rainbow").InBubble(PowerTeal);

    public static readonly Art DoubleFirePowerUp = Art.Painted(60, 44, canvas =>
    {
        Bullet.Paint(canvas, 6, 0, 20);
        Bullet.Paint(canvas, 34, 0, 20);
    }).InBubble(PowerTeal);

    const string Wings = """
        <path fill="#EAF3FF" stroke="#22385C" stroke-width="2" d="M28 52L2 78Q0 90 10 90L30 84ZM72 52L98 78Q100 90 90 90L70 84Z"/>
        """;

    const string Boosters = """
        <path fill="#FF8A3D" d="M8 92L13 106L18 92ZM82 92L87 106L92 92Z"/>
        <rect x="6" y="58" width="14" height="36" rx="7" fill="#FF5B6E" stroke="#22385C" stroke-width="2"/>
        <rect x="80" y="58" width="14" height="36" rx="7" fill="#FF5B6E" stroke="#22385C" stroke-width="2"/>
        """;

    const string Crown = """
        <path fill="#FF5B6E" stroke="#22385C" stroke-width="2" d="M38 16L32 -2L43 6L50 -8L57 6L68 -2L62 16Z"/>
        """;

    /// <summary>Returns a ship with a panda in its window.</summary>
    /// <param name="extras">SVG elements of further parts. The hull hides their inner ends.</param>
    static Art Ship(string color, string edge, string extras)
    {
        var hull = Art.Svg(100, 120, $"""
            <g transform="translate(0 10)">
                <path fill="#FFD23F" d="M38 92L50 110L62 92Z"/>
                {extras}
                <path fill="{edge}" d="M50 2C74 14 82 42 80 66Q78 90 66 94H34Q22 90 20 66C18 42 26 14 50 2Z"/>
                <path fill="{color}" d="M50 6C70 17 77 43 75 65Q73 85 63 89H37Q27 85 25 65C23 43 30 17 50 6Z"/>
                <circle cx="50" cy="50" r="23" fill="#FFF"/><circle cx="50" cy="50" r="20" fill="#BFEBFF"/>
            </g>
            """);
        return Art.Painted(100, 120, canvas =>
        {
            hull.Paint(canvas, 0, 0, 100);
            Art.Emoji("panda").Paint(canvas, 33, 43, 34);
        });
    }

    /// <param name="face">SVG elements of the pilot's mouth and eyebrows.</param>
    static Art Saucer(string color, string edge, string face) => Art.Svg(100, 80, $"""
        <path fill="#D8F6FF" fill-opacity="0.85" stroke="#FFF" stroke-width="2.5" d="M24 50C22 22 34 4 50 4C66 4 78 22 76 50Z"/>
        <path fill="{color}" d="M34 50C30 28 38 14 50 14C62 14 70 28 66 50Z"/>
        <circle cx="43" cy="30" r="5" fill="#FFF"/><circle cx="57" cy="30" r="5" fill="#FFF"/>
        <circle cx="43" cy="31" r="2.6" fill="#22143F"/><circle cx="57" cy="31" r="2.6" fill="#22143F"/>
        <g fill="none" stroke="#22143F" stroke-width="2.6" stroke-linecap="round">{face}</g>
        <ellipse cx="50" cy="58" rx="49" ry="17" fill="{edge}"/><ellipse cx="50" cy="54" rx="49" ry="15" fill="{color}"/>
        <g fill="#FFF6B0">
            <circle cx="18" cy="55" r="4.5"/><circle cx="39" cy="61" r="4.5"/>
            <circle cx="61" cy="61" r="4.5"/><circle cx="82" cy="55" r="4.5"/>
        </g>
        """);
}

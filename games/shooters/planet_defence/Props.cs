namespace Whale.Shooters.PlanetDefence;

/// <summary>Pictures of the planet and of everything that flies around it, in bright colours for the dark sky.</summary>
static class Props
{
    /// <summary>Half of the angle that a ship's shield covers, in degrees.</summary>
    public const float ShipShieldHalfAngle = 42;

    public static readonly Art Planet = Globe("""
        <circle cx="37" cy="50" r="6.5" fill="#22385C"/><circle cx="63" cy="50" r="6.5" fill="#22385C"/>
        <circle cx="39" cy="47.5" r="2.2" fill="#FFF"/><circle cx="65" cy="47.5" r="2.2" fill="#FFF"/>
        <path fill="none" stroke="#22385C" stroke-width="3.6" stroke-linecap="round" d="M41 62Q50 70 59 62"/>
        """);

    public static readonly Art SleepingPlanet = Globe("""
        <path fill="none" stroke="#22385C" stroke-width="3.6" stroke-linecap="round" d="M30 49Q37 56 44 49M56 49Q63 56 70 49M45 64Q50 67 55 64"/>
        """);

    public static readonly Art WorriedPlanet = Globe("""
        <path fill="none" stroke="#22385C" stroke-width="3.6" stroke-linecap="round" stroke-linejoin="round" d="M31 45L42 50L31 55M69 45L58 50L69 55"/>
        <ellipse cx="50" cy="66" rx="6" ry="5" fill="#22385C"/>
        """);

    public static readonly Art RedShip = Ship("#FF5468", "#C9283F");
    public static readonly Art YellowShip = Ship("#FFC531", "#D98A12");
    public static readonly Art BlueShip = Ship("#4DA3FF", "#2766C4");

    public static readonly Art Bullet = Art.Svg(20, 20, """
        <circle cx="10" cy="10" r="10" fill="#FFD23F"/>
        <circle cx="10" cy="10" r="6" fill="#FFF"/>
        """);

    /// <summary>The shield of a ship. Its arc begins on the right, and is then rotated so that its middle is at the top.</summary>
    public static readonly Art ShipShield = Art.Svg(100, 100, $"""
        <g transform="rotate({-90 - ShipShieldHalfAngle} 50 50)" fill="none" stroke-linecap="round">
            <path stroke="#7FF3FF" stroke-width="8" d="{ArcFromRight(46, ShipShieldHalfAngle * 2)}"/>
            <path stroke="#FFF" stroke-width="3" d="{ArcFromRight(46, ShipShieldHalfAngle * 2)}"/>
        </g>
        """);

    public static readonly Art PlanetShield = Art.Svg(100, 100, """
        <circle cx="50" cy="50" r="48" fill="#7FF3FF" fill-opacity="0.18" stroke="#7FF3FF" stroke-width="3"/>
        <path fill="none" stroke="#FFF" stroke-width="3" stroke-linecap="round" opacity="0.8" d="M14 34Q22 18 38 12"/>
        """);

    /// <summary>The turret. Its lower edge touches the planet.</summary>
    public static readonly Art Turret = Art.Svg(100, 100, """
        <rect x="38" y="4" width="24" height="56" rx="8" fill="#D8E4F2"/>
        <rect x="34" y="2" width="32" height="14" rx="7" fill="#FF7A58"/>
        <path fill="#9B6DFF" d="M14 100V78A36 36 0 0 1 86 78V100Z"/>
        <circle cx="50" cy="74" r="12" fill="#FFF"/><circle cx="50" cy="74" r="6" fill="#22385C"/>
        """);

    static readonly Color PickupGreen = Color.Hex("#7BE0A8");

    public static readonly Art TurretPickup = Turret.InBubble(PickupGreen);
    public static readonly Art SpeedFirePickup = Art.Emoji("high-voltage").InBubble(PickupGreen);
    public static readonly Art PlanetShieldPickup = Art.Emoji("shield").InBubble(PickupGreen);

    static Art Globe(string face) => Art.Svg(100, 100, $"""
        <clipPath id="globe"><circle cx="50" cy="50" r="46"/></clipPath>
        <circle cx="50" cy="50" r="49" fill="#BFF3FF"/><circle cx="50" cy="50" r="46" fill="#35B5F2"/>
        <g clip-path="url(#globe)">
        <path fill="#6FD36A" d="M0 20Q20 2 44 8Q50 18 36 22Q32 32 18 34Q8 42 0 40ZM66 0Q100 8 100 40Q90 42 84 32Q70 30 68 18ZM22 100Q18 84 30 80Q44 78 50 88Q52 96 48 100ZM78 100Q70 78 88 68L100 64V100Z"/>
        <path fill="#0A3F86" opacity="0.16" d="M74 0C92 24 92 76 66 100H100V0Z"/></g>
        <ellipse cx="28" cy="60" rx="6" ry="4" fill="#FF8FA8"/><ellipse cx="72" cy="60" rx="6" ry="4" fill="#FF8FA8"/>
        {face}
        """);

    /// <summary>Returns a ship whose nose points up. A little green pilot looks out of its window.</summary>
    static Art Ship(string color, string edge) => Art.Svg(100, 100, $"""
        <path fill="#FFD23F" d="M36 84L42 98L50 90L58 98L64 84Z"/>
        <path fill="{edge}" d="M24 50L5 78Q3 90 14 88L34 80ZM76 50L95 78Q97 90 86 88L66 80Z"/>
        <path fill="{color}" d="M50 3C72 16 80 40 80 60C80 78 68 87 50 87C32 87 20 78 20 60C20 40 28 16 50 3Z"/>
        <path fill="#FFF" opacity="0.4" d="M44 12Q30 24 27 44Q32 28 44 12Z"/>
        <circle cx="50" cy="54" r="22" fill="#FFF"/><circle cx="50" cy="54" r="18" fill="#17305E"/>
        <path fill="#8BE05A" d="M50 40C61 40 64 48 64 55C64 64 58 70 50 70C42 70 36 64 36 55C36 48 39 40 50 40Z"/>
        <circle cx="44" cy="53" r="4.6" fill="#FFF"/><circle cx="56" cy="53" r="4.6" fill="#FFF"/>
        <circle cx="44.6" cy="53.6" r="2.4" fill="#17305E"/><circle cx="55.4" cy="53.6" r="2.4" fill="#17305E"/>
        <path fill="none" stroke="#17305E" stroke-width="2.2" stroke-linecap="round" d="M45 62Q50 66 55 62"/>
        """);

    /// <summary>Returns the SVG path of an arc around the centre. It begins on the right and runs clockwise.</summary>
    static string ArcFromRight(float radius, float degrees)
    {
        // In SVG, Y points down, so a larger angle is further clockwise.
        var end = Angles.Direction(degrees) * radius;
        // The project setting InvariantGlobalization gives these numbers a decimal point in every country, as SVG requires.
        return $"M{50 + radius} 50A{radius} {radius} 0 0 1 {50 + end.X} {50 + end.Y}";
    }
}

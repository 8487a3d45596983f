namespace Whale.PlacementPuzzles.CarPark;

/// <summary>Pictures of cars and cannons, seen from above, with the front at the top of the picture.</summary>
static class Props
{
    /// <summary>An arrow to the front of the car.</summary>
    const string Arrow = """<path fill="none" stroke="#FFF" stroke-width="9" stroke-linecap="round" stroke-linejoin="round" d="M50 84V58M36 68L50 55L64 68"/>""";

    static readonly (string Body, string Edge)[] Paints = [("#FF5A4E", "#C22F2A"), ("#FFC21F", "#CC8A00"), ("#2F8BFF", "#155BB8")];

    public static readonly Art[] Cars = [.. Paints.Select(paint => Car(paint.Body, paint.Edge, roof: Arrow))];

    /// <summary>A car with a rocket on its roof.</summary>
    public static readonly Art RocketCar = Car("#38B85C", "#1E8040", roof: """
        <g transform="translate(50 52) scale(0.6) translate(-50 -50)"><path fill="#FFF" stroke="#8796B5" stroke-width="5" d="M50 -6Q70 20 68 70H32Q30 20 50 -6Z"/>
        <path fill="#FF5A4E" d="M32 50L16 82H32ZM68 50L84 82H68Z"/></g>
        """);

    /// <summary>A cannon for each car in <see cref="Cars"/>, in the same colour.</summary>
    public static readonly Art[] Cannons = [.. Paints.Select(paint => Cannon(paint.Body, paint.Edge))];

    public static readonly Art RocketCannon = Cannon("#38B85C", "#1E8040");

    static Art Cannon(string body, string edge) => Art.Svg(100, 100, $"""
        <circle cx="50" cy="58" r="36" fill="{body}" stroke="{edge}" stroke-width="6"/>
        <path fill="#4A5A78" stroke="#22385C" stroke-width="5" stroke-linejoin="round" d="M36 62V12Q36 4 50 4Q64 4 64 12V62Q64 74 50 74Q36 74 36 62Z"/>
        <path fill="#22385C" d="M32 8H68V20H32Z"/><circle cx="50" cy="58" r="9" fill="#9DB2C9"/>
        """);

    public static readonly Art Ball = Art.Svg(40, 40, """<circle cx="20" cy="20" r="17" fill="#22385C"/><circle cx="14" cy="13" r="5" fill="#FFF"/>""");

    public static readonly Art Rocket = Art.Svg(50, 100, """
        <path fill="#FFB02E" d="M16 74H34L25 98Z"/><path fill="#FF5A4E" d="M14 48L2 78H14ZM36 48L48 78H36Z"/>
        <path fill="#FFF" stroke="#8796B5" stroke-width="4" d="M25 4Q40 26 38 76H12Q10 26 25 4Z"/><circle cx="25" cy="38" r="6" fill="#2F8BFF"/>
        """);

    public static readonly Art ShuffleIcon = Art.Svg(100, 100, """
        <path fill="none" stroke="#FFF" stroke-width="12" stroke-linecap="round" stroke-linejoin="round" d="M10 30H30L66 72H88M74 56L90 72L74 88M10 72H30L42 58M54 44L66 30H88M74 14L90 30L74 46"/>
        """);

    /// <param name="roof">Drawing on the roof, as SVG.</param>
    static Art Car(string body, string edge, string roof) => Art.Svg(100, 100, $"""
        <g fill="#22385C"><rect x="8" y="16" width="14" height="22" rx="6"/><rect x="78" y="16" width="14" height="22" rx="6"/>
        <rect x="8" y="64" width="14" height="22" rx="6"/><rect x="78" y="64" width="14" height="22" rx="6"/></g>
        <path fill="{body}" stroke="{edge}" stroke-width="5" d="M50 4Q82 4 85 24V82Q82 96 50 96Q18 96 15 82V24Q18 4 50 4Z"/>
        <path fill="#BFEAFF" stroke="{edge}" stroke-width="3" d="M24 34Q50 20 76 34L70 46Q50 38 30 46Z"/>
        {roof}
        """);
}

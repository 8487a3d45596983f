namespace Whale.Shooters.CannonMonsters;

/// <summary>Pictures of the monsters, the cannon and the night scenery.</summary>
static class Props
{
    public static readonly Scenery CandyNight = Scenery.Space with
    {
        TopColor = Color.Hex("#1A1145"),
        BottomColor = Color.Hex("#5A2F86"),
        FarHillColor = Color.Hex("#6B3C93"),
        NearHillColor = Color.Hex("#8C4C9E"),
    };

    /// <summary>Tint that darkens the scenery, so that nobody mistakes it for a button.</summary>
    public static readonly Color Dusk = Color.Hex("#A98BD0");

    /// <summary>Two pictures of each monster: with an open mouth, and after eating.</summary>
    public static readonly (Art Hungry, Art Happy)[] Monsters =
    [
        Monster(
            color: "#FF6FA8",
            edge: "#D63F7F",
            horns: """<path d="M24 34Q8 20 14 4Q28 8 40 22ZM76 34Q92 20 86 4Q72 8 60 22Z"/>""",
            eyes: [(50, 38, 16)]),
        Monster(
            color: "#5BE07A",
            edge: "#2CA852",
            horns: """<path d="M18 52Q0 44 2 28Q14 28 26 38ZM82 52Q100 44 98 28Q86 28 74 38Z"/>""",
            eyes: [(36, 38, 11), (64, 38, 11)]),
        Monster(
            color: "#4FC3FF",
            edge: "#2388D0",
            horns: """
                <path fill="none" stroke-width="6" stroke-linecap="round" d="M38 24Q34 12 24 10M62 24Q66 12 76 10"/>
                <circle cx="22" cy="10" r="8"/><circle cx="78" cy="10" r="8"/>
                """,
            eyes: [(28, 44, 9), (50, 36, 11), (72, 44, 9)]),
        Monster(
            color: "#FFC93C",
            edge: "#E08E12",
            horns: """<path d="M50 18L42 2L34 18L22 8L20 24L6 20L14 40H86L94 20L80 24L78 8L66 18L58 2Z"/>""",
            eyes: [(35, 40, 13), (65, 40, 13)]),
    ];

    /// <summary>
    /// The cannon's barrel. It rotates around the middle of the picture. The lowest third of the picture is empty, so that the middle is in
    /// the lower part of the barrel.
    /// </summary>
    public static readonly Art Barrel = Art.Svg(150, 440, """
        <clipPath id="barrel"><path d="M34 30H116L126 220Q126 276 75 276Q24 276 24 220Z"/></clipPath>
        <path fill="#B8245A" d="M28 24H122L132 220Q132 283 75 283Q18 283 18 220Z"/>
        <g clip-path="url(#barrel)"><rect width="150" height="300" fill="#FFF"/>
        <path fill="#FF5B8A" d="M0 70L150 10V50L0 110ZM0 150L150 90V130L0 190ZM0 230L150 170V210L0 270ZM0 310L150 250V290L0 350Z"/>
        <path fill="#7A1240" opacity="0.15" d="M96 20H150V290H84Q108 240 96 20Z"/></g>
        <rect x="14" y="6" width="122" height="36" rx="16" fill="#D98A12"/><rect x="14" y="6" width="122" height="29" rx="14" fill="#FFD23F"/>
        """);

    public static readonly Art Wheel = Art.Svg(100, 100, """
        <circle cx="50" cy="50" r="49" fill="#1F8F86"/><circle cx="50" cy="50" r="44" fill="#35D0BE"/><circle cx="50" cy="50" r="33" fill="#FFF"/>
        <path fill="#35D0BE" d="M50 50L50 17A33 33 0 0 1 78.6 33.5ZM50 50L78.6 66.5A33 33 0 0 1 50 83ZM50 50L21.4 66.5A33 33 0 0 1 21.4 33.5Z"/>
        <circle cx="50" cy="50" r="11" fill="#FFD23F"/>
        """);

    /// <param name="horns">SVG elements of the horns, feelers or ears. They appear in the colour of the edge.</param>
    static (Art Hungry, Art Happy) Monster(string color, string edge, string horns, (int X, int Y, int Radius)[] eyes)
    {
        var body = $"""
            <g fill="{edge}" stroke="{edge}">{horns}</g>
            <path fill="{edge}" d="M50 16C78 16 94 36 94 62C94 84 82 98 74 98Q68 98 64 92Q58 98 50 98Q42 98 36 92Q32 98 26 98C18 98 6 84 6 62C6 36 22 16 50 16Z"/>
            <path fill="{color}" d="M50 20C75 20 90 38 90 61C90 80 80 93 74 93Q68 93 64 86Q58 93 50 93Q42 93 36 86Q32 93 26 93C20 93 10 80 10 61C10 38 25 20 50 20Z"/>
            """;
        var openEyes = string.Concat(eyes.Select(OpenEye));
        var closedEyes = string.Concat(eyes.Select(ClosedEye));
        var hungry = Art.Svg(100, 100, $"""
            {body}{openEyes}
            <path fill="#5B1235" d="M30 60Q50 55 70 60Q72 84 50 84Q28 84 30 60Z"/>
            <path fill="#FF6B7A" d="M36 78Q50 66 64 78Q58 84 50 84Q42 84 36 78Z"/>
            <path fill="#FFF" d="M36 59L41 67L46 58ZM54 58L59 67L64 59Z"/>
            """);
        var happy = Art.Svg(100, 100, $"""
            {body}
            <g fill="none" stroke="#22143F" stroke-width="5" stroke-linecap="round">{closedEyes}<path d="M32 64Q50 82 68 64"/></g>
            <ellipse cx="21" cy="62" rx="8" ry="6" fill="#FF4F7B" opacity="0.7"/>
            <ellipse cx="79" cy="62" rx="8" ry="6" fill="#FF4F7B" opacity="0.7"/>
            """);
        return (hungry, happy);
    }

    static string OpenEye((int X, int Y, int Radius) eye) => $"""
        <circle cx="{eye.X}" cy="{eye.Y}" r="{eye.Radius}" fill="#FFF"/>
        <circle cx="{eye.X + 2}" cy="{eye.Y + 1}" r="{eye.Radius * 0.55f}" fill="#22143F"/>
        <circle cx="{eye.X + 4}" cy="{eye.Y - 2}" r="{eye.Radius * 0.2f}" fill="#FFF"/>
        """;

    /// <summary>Returns an arc that bends upwards, as the eye of somebody who smiles.</summary>
    static string ClosedEye((int X, int Y, int Radius) eye)
    {
        var leftX = eye.X - eye.Radius * 0.7f;
        var rightX = eye.X + eye.Radius * 0.7f;
        return $"""<path d="M{leftX} {eye.Y + 4}Q{eye.X} {eye.Y - eye.Radius} {rightX} {eye.Y + 4}"/>""";
    }
}

namespace Whale.Shooters.Archer;

/// <summary>Pictures of this game, which look like toys. The arrows have suction cups, and the balloons have faces.</summary>
static class Props
{
    public static readonly Art PlayerArrow = Arrow(shaft: "#B9772F", cup: "#FF5B3E", feathers: "#FFD23F");
    public static readonly Art EnemyArrow = Arrow(shaft: "#5B4B8A", cup: "#8A3FFC", feathers: "#FF70A5");

    /// <summary>The bow, with its string on the left.</summary>
    public static readonly Art Bow = Art.Svg(70, 140, """
        <path stroke="#FFF" stroke-width="3.5" d="M12 8V132"/>
        <path fill="none" stroke="#6E3F12" stroke-width="13" stroke-linecap="round" d="M12 8Q36 16 42 44Q62 70 42 96Q36 124 12 132"/>
        <path fill="none" stroke="#C9822F" stroke-width="7" stroke-linecap="round" d="M12 8Q36 16 42 44Q62 70 42 96Q36 124 12 132"/>
        <path fill="none" stroke="#FF5B3E" stroke-width="13" stroke-linecap="round" d="M50 60Q54 70 50 80"/>
        """);

    public static readonly Art Hat = Art.Svg(100, 60, """
        <path fill="#FF5B3E" d="M58 26Q70 2 92 0Q90 22 68 34Z"/>
        <path fill="#3E8F2E" d="M4 54Q20 50 30 26Q38 8 56 12Q74 22 80 46Z"/>
        <path fill="#5FBF45" d="M10 50Q26 46 34 24Q42 10 56 14Q70 24 74 42Z"/>
        <path fill="#2F7322" d="M0 56Q50 38 100 50Q96 60 50 60Q10 62 0 56Z"/>
        """);

    public static readonly Art Cloud = Art.Svg(130, 60, """
        <path fill="#8FBBE3" d="M20 60A20 20 0 0 1 18 22A22 22 0 0 1 52 12A26 26 0 0 1 96 16A20 20 0 0 1 112 60Z"/>
        <path fill="#FFF" d="M20 54A17 17 0 0 1 20 23A21 21 0 0 1 53 14A25 25 0 0 1 95 18A18 18 0 0 1 110 54Z"/>
        """);

    public static readonly Art[] Balloons =
    [
        Balloon(color: "#FF5B6E", edge: "#C93A52"),
        Balloon(color: "#3F8CF5", edge: "#2563C0"),
        Balloon(color: "#FFB81F", edge: "#D98A12"),
        Balloon(color: "#A45CF0", edge: "#7A38C2"),
    ];

    static readonly Art BasketBalloon = Art.Svg(100, 140, """
        <path stroke="#8A5A2B" stroke-width="3" d="M26 76L30 136M74 76L70 136"/>
        <path fill="#B8323F" d="M50 2C80 2 97 22 97 48C97 70 80 86 72 96H28C20 86 3 70 3 48C3 22 20 2 50 2Z"/>
        <path fill="#FF6B6B" d="M50 5C78 5 94 24 94 48C94 69 78 83 70 93H30C22 83 6 69 6 48C6 24 22 5 50 5Z"/>
        <path fill="#FFF3DC" d="M50 5C63 5 70 26 70 48C70 69 62 84 59 93H41C38 84 30 69 30 48C30 26 37 5 50 5Z"/>
        """);

    static readonly Art Basket = Art.Svg(60, 40, """
        <path fill="#8A5A2B" d="M2 6H58L52 36Q51 40 46 40H14Q9 40 8 36Z"/>
        <path fill="#C98A45" d="M6 10H54L49 34Q48 36 45 36H15Q12 36 11 34Z"/>
        <rect x="0" y="2" width="60" height="9" rx="4.5" fill="#E0A860"/>
        <path stroke="#8A5A2B" stroke-width="2.5" d="M8 20H52M10 28H50"/>
        """);

    public static readonly Art Raccoon = Art.Painted(100, 170, canvas =>
    {
        BasketBalloon.Paint(canvas, 0, 0, 100);
        Art.Emoji("raccoon").Paint(canvas, 18, 82, 64);
        Basket.Paint(canvas, 20, 130, 60);
    });

    public static readonly Art RaccoonWithUmbrella = Art.Painted(100, 140, canvas =>
    {
        Art.Emoji("umbrella").Paint(canvas, 5, 0, 90);
        Art.Emoji("raccoon").Paint(canvas, 22, 76, 56);
    });

    /// <summary>Returns an arrow that points to the right.</summary>
    static Art Arrow(string shaft, string cup, string feathers) => Art.Svg(130, 40, $"""
        <rect x="14" y="16" width="96" height="8" rx="4" fill="{shaft}"/>
        <path fill="{feathers}" stroke="#22385C" stroke-width="2" stroke-linejoin="round" d="M2 4H24L40 20L24 36H2L14 20Z"/>
        <path fill="{cup}" stroke="#22385C" stroke-width="2" stroke-linejoin="round" d="M102 14H110Q116 4 127 3V37Q116 36 110 26H102Z"/>
        """);

    static Art Balloon(string color, string edge) => Art.Svg(80, 112, $"""
        <path fill="none" stroke="#FFF" stroke-width="2.5" d="M40 92Q32 100 40 106Q46 110 42 112"/>
        <path fill="{edge}" d="M40 84L31 97H49ZM40 1C63 1 79 18 79 42C79 66 57 90 40 90C23 90 1 66 1 42C1 18 17 1 40 1Z"/>
        <path fill="{color}" d="M40 4C61 4 76 20 76 42C76 64 55 87 40 87C25 87 4 64 4 42C4 20 19 4 40 4Z"/>
        <ellipse cx="22" cy="22" rx="6" ry="10" transform="rotate(32 22 22)" fill="#FFF" opacity="0.7"/>
        <circle cx="28" cy="44" r="7" fill="#FFF"/><circle cx="52" cy="44" r="7" fill="#FFF"/>
        <circle cx="26" cy="45" r="3.6" fill="#22385C"/><circle cx="50" cy="45" r="3.6" fill="#22385C"/>
        <path fill="none" stroke="#22385C" stroke-width="3" stroke-linecap="round" d="M32 60Q40 68 48 60"/>
        """);
}

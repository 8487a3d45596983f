namespace Whale.TapGames.ProtectCat;

/// <summary>Pictures of the tree, the cat on its cushion, and the umbrella.</summary>
static class Props
{
    /// <summary>Outline of the umbrella's cloth, if its picture is 3.8 units wide.</summary>
    public static readonly Vector2[] UmbrellaOutline =
    [
        new(-1.8f, -1), new(-1.4f, -0.3f), new(-0.6f, 0.1f), new(0.6f, 0.1f), new(1.4f, -0.3f), new(1.8f, -1),
    ];

    /// <summary>Outline of the cat's body, in units. It is slightly smaller than the cat's picture, which is 7 units wide.</summary>
    public static readonly Vector2[] CatOutline =
    [
        new(-2.3f, -0.6f), new(-1.4f, 0.45f), new(0.2f, 0.65f), new(1.5f, 0.45f), new(2.3f, 0), new(2.5f, -0.6f),
    ];

    /// <summary>The cat without its head, which is a separate picture.</summary>
    public static readonly Art Cat = Art.Svg(350, 150, """
        <rect x="8" y="100" width="334" height="46" rx="23" fill="#6B3FC4"/><rect x="8" y="96" width="334" height="40" rx="20" fill="#7F52DA"/>
        <path fill="none" stroke="#FF8F2D" stroke-width="20" stroke-linecap="round" d="M292 92Q338 82 326 30"/>
        <path fill="#FFB02E" d="M52 112Q38 52 108 46Q190 26 256 48Q318 66 306 112Z"/>
        <path fill="none" stroke="#FF8F2D" stroke-width="11" stroke-linecap="round" d="M176 40Q182 54 178 68M210 42Q218 56 214 72M244 50Q254 64 250 80"/>
        <path fill="#FFD48A" d="M120 112Q132 88 180 90Q232 90 244 112Z"/>
        <path fill="#FFC25C" stroke="#FF8F2D" stroke-width="4" d="M232 112Q230 84 262 82Q296 84 296 112Z"/>
        <g fill="#FFC25C" stroke="#FF8F2D" stroke-width="4"><rect x="24" y="92" width="56" height="26" rx="13"/><rect x="86" y="92" width="56" height="26" rx="13"/></g>
        """);

    public static readonly Art Umbrella = Art.Svg(340, 200, """
        <path fill="none" stroke="#22385C" stroke-width="10" stroke-linecap="round" d="M170 12V172Q170 192 152 192Q136 192 136 176"/>
        <path fill="#FF4A6B" d="M8 124Q14 18 170 16Q326 18 332 124Q298 92 262 118Q216 90 170 118Q124 90 78 118Q42 92 8 124Z"/>
        <path fill="#FFF" d="M78 118Q88 34 170 16Q252 34 262 118Q216 90 170 118Q124 90 78 118Z"/>
        <path fill="#FF4A6B" d="M128 101Q136 44 170 16Q204 44 212 101Q190 104 170 118Q150 104 128 101Z"/>
        <path fill="none" stroke="#C42B4B" stroke-width="5" stroke-linejoin="round" d="M8 124Q14 18 170 16Q326 18 332 124Q298 92 262 118Q216 90 170 118Q124 90 78 118Q42 92 8 124Z"/>
        """);

    /// <summary>The crown of the tree. It is tall enough to fill a tall window.</summary>
    public static readonly Art Crown = Art.Svg(1500, 300, $"""
        <path fill="#2C8A4B" d="M0 0H1500V230{LeafEdge(depth: 70, bunchCount: 12)}Z"/><path fill="#3FA85A" d="M0 0H1500V208{LeafEdge(depth: 62, bunchCount: 15)}Z"/>
        """);

    public static readonly Art Trunk = Art.Svg(100, 330, """
        <path fill="#9A6238" d="M28 0H76Q70 200 98 322Q50 334 4 322Q34 200 28 0Z"/>
        <path fill="none" stroke="#7C4B28" stroke-width="5" stroke-linecap="round" d="M44 40Q46 110 38 190M60 90Q60 170 66 240M46 236Q42 270 34 296"/>
        """);

    /// <summary>Returns the part of an SVG path that draws the leaves' lower edge, from right to left.</summary>
    static string LeafEdge(float depth, int bunchCount)
    {
        var width = 1500f / bunchCount;
        return string.Concat(Enumerable.Range(0, bunchCount).Select(Bunch));

        // Each bunch of leaves is a curve.
        string Bunch(int i)
        {
            var irregularDepth = depth + i * 37 % 30; // Neighbouring bunches hang down to different heights.
            return $"q{-width / 2} {irregularDepth} {-width} 0";
        }
    }
}

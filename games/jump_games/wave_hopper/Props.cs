namespace Whale.Jumps.WaveHopper;

/// <summary>Pictures of the cubes, seen at an angle from above, and of the objects on them.</summary>
static class Props
{
    public static readonly Scenery Sky = Scenery.Meadow with
    {
        TopColor = Color.Hex("#FFC2D9"),
        BottomColor = Color.Hex("#FFF0CF"),
        FarHillColor = Color.Clear,
        NearHillColor = Color.Clear,
        Drift = new(0, 40), // lets the clouds rise
    };

    /// <summary>The colour of the cubes changes after this many rows.</summary>
    const int RowsPerColor = 20;

    static readonly Art[] Cubes =
    [
        Block(top: "#8EE6EC", left: "#35A7D6", right: "#2580BC", edge: "#1B5F94"),
        Block(top: "#D5C3FF", left: "#9A7BEA", right: "#7656CC", edge: "#52379E"),
        Block(top: "#C3D3F2", left: "#647FC4", right: "#4860A3", edge: "#2E4178"),
    ];

    /// <summary>A cube on which the animal has landed.</summary>
    public static readonly Art SteppedCube = Block(top: "#FFE78A", left: "#FFB52E", right: "#F28C1F", edge: "#B5610C");

    /// <summary>A ring that marks the cube under the animal. During a hop, the ring marks the cube where the animal will land.</summary>
    public static readonly Art Mark = Art.Svg(100, 58, """
        <g fill="none"><ellipse cx="50" cy="29" rx="38" ry="19" stroke="#FFF" stroke-width="19"/><ellipse cx="50" cy="29" rx="38" ry="19" stroke="#E6256B" stroke-width="10"/></g>
        """);

    /// <summary>Arrows that point right, for a hop by one row and for a hop by two rows.</summary>
    public static readonly Art[] Arrows = [Arrow(70), Arrow(150)];

    static readonly Art Spring = Art.Svg(100, 100, """
        <path fill="none" stroke="#5B4A8A" stroke-width="15" stroke-linejoin="round" stroke-linecap="round" d="M26 90L74 78L26 64L74 50L26 36"/>
        <path fill="none" stroke="#D9CCFF" stroke-width="7" stroke-linejoin="round" stroke-linecap="round" d="M26 90L74 78L26 64L74 50L26 36"/>
        <rect x="8" y="12" width="84" height="24" rx="12" fill="#FF5D8F" stroke="#A3204F" stroke-width="5"/>
        """);

    /// <summary>Returns the picture of a cube on which the animal hasn't landed yet. The colour shows how far down the row is.</summary>
    public static Art Cube(int row) => Cubes[row / RowsPerColor % Cubes.Length];

    /// <summary>
    /// Pictures of the objects on the cubes. <c>CenterHeight</c> is the distance from the top of a cube to the middle of the picture.
    /// </summary>
    public static readonly Dictionary<CubeItem, (Art Art, float Width, float CenterHeight)> Items = new()
    {
        [CubeItem.Cactus] = (Art.Emoji("cactus"), 0.72f, 0.3f),
        [CubeItem.Spring] = (Spring, 0.5f, 0.2f),
        [CubeItem.Star] = (Art.Emoji("glowing-star"), 0.62f, 0.28f),
    };

    static Art Block(string top, string left, string right, string edge) => Art.Svg(85, 96.6f, $"""
        <path fill="{left}" d="M0 24.2L42.5 48.3V96.6L0 72.5Z"/><path fill="{right}" d="M85 24.2L42.5 48.3V96.6L85 72.5Z"/>
        <path fill="{top}" d="M42.5 0L85 24.2L42.5 48.3L0 24.2Z"/>
        <path fill="none" stroke="{edge}" stroke-width="2.5" stroke-linejoin="round" d="M42.5 1.3L83.7 24.8V71.8L42.5 95.3L1.3 71.8V24.8Z"/>
        <path fill="none" stroke="#FFF" stroke-opacity="0.6" stroke-width="2.5" stroke-linecap="round" stroke-linejoin="round" d="M4 26L42.5 48.3L81 26M42.5 48.3V90"/>
        """);

    static Art Arrow(int length) => Art.Svg(length, 44, $"""
        <g fill="none" stroke-linecap="round" stroke-linejoin="round">
            <path stroke="#FFF" stroke-width="19" d="M10 22H{length - 12}M{length - 27} 10L{length - 12} 22L{length - 27} 34"/>
            <path stroke="#E6256B" stroke-width="10" d="M10 22H{length - 12}M{length - 27} 10L{length - 12} 22L{length - 27} 34"/>
        </g>
        """);
}

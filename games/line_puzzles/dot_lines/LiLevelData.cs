namespace Whale.LinePuzzles.DotLines;

/// <summary>The pairs of dots in each level. The middle of the board is (0, 0).</summary>
static class LiLevelData
{
    static readonly Color Red = new(1, 0, 0);
    static readonly Color Green = new(0, 1, 0);
    static readonly Color Blue = new(0, 0, 1);
    static readonly Color Yellow = new(1, 235 / 255f, 4 / 255f);
    static readonly Color Cyan = new(0, 1, 1);
    static readonly Color Magenta = new(1, 0, 1);
    static readonly Color White = new(1, 1, 1);

    /// <summary>
    /// Colours of the dots with one eye. To colour-blind children, green looks like yellow, magenta like blue, and white like cyan.
    /// </summary>
    public static readonly Color[] OneEyedColors = [Green, Magenta, White];

    /// <summary>The dots of level 9, which level 11 uses again.</summary>
    static readonly DotPair[] DotsOfLevel9 =
    [
        new(Red, new(-3, 4), new(-3, -4)), new(Green, new(-2, 2), new(-1, -4)), new(Blue, new(-1, 4), new(3, -4)),
        new(Yellow, new(0, 4), new(0, -2)), new(Cyan, new(1, 1), new(3, 3)), new(Magenta, new(1, 4), new(3, 2)),
    ];

    public static readonly DotPair[][] Levels =
    [
        [new(Red, new(-2, 2), new(0, 2)), new(Blue, new(-2, -1), new(2, -1))],
        [new(Red, new(-2, 2), new(2, 2)), new(Green, new(-2, 0), new(-3, -3)), new(Blue, new(3, 0), new(3, -3))],
        [
            new(Red, new(-2, 4), new(-1, -2)), new(Green, new(-1, -1), new(2, 3)),
            new(Blue, new(0, 2), new(1, 1)), new(Yellow, new(0, 1), new(2, 0)),
        ],
        [
            new(Red, new(-3, -4), new(1, 4)), new(Green, new(-2, -4), new(2, 4)),
            new(Blue, new(-1, -4), new(-1, 0)), new(Yellow, new(-1, -1), new(0, 2)),
        ],
        [
            new(Red, new(-3, 4), new(1, 0)), new(Green, new(0, 2), new(3, 4)), new(Blue, new(2, 3), new(2, 2)),
            new(Yellow, new(-3, -3), new(-1, -2)), new(Cyan, new(-2, 3), new(3, 3)),
        ],
        [
            new(Red, new(-1, 4), new(3, -3)), new(Green, new(2, 4), new(1, 1)), new(Blue, new(-1, 2), new(2, 2)),
            new(Yellow, new(-3, 3), new(-3, -3)), new(Cyan, new(-3, 2), new(-1, 3)),
        ],
        [
            new(Red, new(-4, 4), new(3, -3)), new(Green, new(-3, 2), new(-3, -3)), new(Blue, new(-2, -3), new(-1, 0)),
            new(Yellow, new(0, 4), new(-2, 1)), new(Cyan, new(4, 4), new(4, 0)), new(Magenta, new(1, 3), new(3, -2)),
            new(White, new(1, 2), new(0, 2)),
        ],
        [
            new(Red, new(-3, 4), new(-2, -1)), new(Green, new(-3, 3), new(0, 1)), new(Blue, new(-3, 2), new(-1, 3)),
            new(Yellow, new(-4, -2), new(2, 2)), new(Cyan, new(-2, -2), new(2, 1)), new(Magenta, new(-2, 4), new(2, 3)),
        ],
        DotsOfLevel9,
        [
            new(Red, new(-4, 4), new(4, 4)), new(Green, new(-3, 4), new(3, 4)), new(Blue, new(-2, 4), new(2, 4)),
            new(Yellow, new(-1, 4), new(1, 4)), new(Cyan, new(0, 4), new(0, 1)),
        ],
        DotsOfLevel9,
    ];
}

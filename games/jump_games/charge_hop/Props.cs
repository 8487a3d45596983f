namespace Whale.Jumps.ChargeHop;

/// <summary>Models of the blocks and the sea. A block is one unit wide, and its top is at height 0.</summary>
static class Props
{
    public const float SeaWidth = 1200;

    /// <summary>Width of the picture that repeats on the sea.</summary>
    const float WaveWidth = 6;

    const float BlockHeight = 3;

    /// <summary>Thickness of the coloured layer on top of a block.</summary>
    const float TopLayerThickness = 0.35f;

    public static readonly Material Sea = new()
    {
        SelfIllumination = 1,
        Repeat = new(SeaWidth / WaveWidth),
        Art = Art.Svg(200, 200, """
            <rect width="200" height="200" fill="#4CB7EE"/>
            <path fill="none" stroke="#7CCDF6" stroke-width="5" stroke-linecap="round" d="M20 40q12 -12 24 0t24 0M120 90q12 -12 24 0t24 0M50 150q12 -12 24 0t24 0"/>
            """),
    };

    /// <summary>
    /// Animals and a boat that move along with the camera. <c>Right</c> and <c>Ahead</c> are their offsets from the rabbit.
    /// </summary>
    public static readonly (string Emoji, float Right, float Ahead)[] Swimmers =
    [
        ("spouting-whale", -6.2f, 1.5f),
        ("duck", -7.2f, 7),
        ("sailboat", 7.6f, 9),
        ("turtle", 7, 4.5f),
    ];

    public static readonly Color HitMarkColor = Color.Hex("#12A150");
    public static readonly Color MissMarkColor = Color.Hex("#C4E4F7");

    /// <summary>Marks the landing point if the rabbit will land on the next block.</summary>
    public static readonly Mesh HitMark = CreateMark(1.1f, HitMarkColor);

    /// <summary>Marks the landing point if the rabbit will miss the next block.</summary>
    public static readonly Mesh MissMark = CreateMark(0.8f, MissMarkColor);

    static readonly Color[] BlockColors = [Color.Hex("#6CCB5F"), Color.Hex("#FF6B6B"), Color.Hex("#FFC531")];

    /// <summary>Two blocks for each colour: one without and one with a ring.</summary>
    public static readonly Mesh[] Blocks = [.. BlockColors.SelectMany(BlocksOf)];

    static Mesh[] BlocksOf(Color color) => [Block(color), Mesh.Join(Block(color), Ring)];

    static Mesh CreateMark(float width, Color color) => Mesh.Join(
        Mesh.Disc.Scaled(width, 1, width).Moved(0, 0.04f, 0).Painted(Color.White),
        Mesh.Disc.Scaled(width * 0.75f, 1, width * 0.75f).Moved(0, 0.05f, 0).Painted(color));

    static Mesh Ring => Mesh.Join(
        Mesh.Disc.Scaled(0.7f, 1, 0.7f).Moved(0, 0.01f, 0).Painted(Color.White),
        Mesh.Disc.Scaled(0.4f, 1, 0.4f).Moved(0, 0.02f, 0).Painted(Theme.Pink));

    static Mesh Block(Color color) => Mesh.Join(
        Mesh.Block(1, TopLayerThickness, 1, edge: 0.08f).Moved(0, -TopLayerThickness / 2, 0).Painted(color),
        Mesh.Block(0.9f, BlockHeight, 0.9f, edge: 0.04f).Moved(0, -BlockHeight / 2 - 0.1f, 0).Painted(Color.Hex("#FFF1D6")));
}

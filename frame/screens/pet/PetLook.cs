using static Whale.Frame.Shape;

namespace Whale.Frame;

/// <summary>
/// The whale's appearance at each of its ten levels, from the egg to the golden whale. Each layer consists of shapes from back to front,
/// which have a colour and an SVG path.
/// </summary>
static class PetLook
{
    const string Cream = "#FFF3D6", Shade = "#F6E0B0", Spot = "#6CCBFA", Ink = "#22385C", Red = "#FF5A5F", Light = "#FFE58A";

    const string Egg = "M 100 26 C 138 26 162 82 162 118 C 162 154 136 178 100 178 C 64 178 38 154 38 118 C 38 82 62 26 100 26 Z";

    const string UpperShell =
        "M 100 14 C 138 14 158 64 160 96 L 142 84 L 126 98 L 108 84 L 92 98 L 74 84 L 58 98 L 40 86 C 44 56 66 14 100 14 Z";

    const string LowerShell =
        "M 39 120 L 56 108 L 74 122 L 92 108 L 110 122 L 128 108 L 146 122 L 161 110 C 164 152 136 178 100 178 C 64 178 36 152 39 120 Z";

    const string ShellHat = "M 34 74 C 38 44 56 30 76 32 C 96 34 110 50 108 78 L 96 68 L 84 80 L 72 68 L 60 78 L 48 66 Z";
    const string Body = "M 10 118 C 10 82 36 60 72 60 C 110 60 138 88 138 124 C 138 152 116 170 80 170 C 38 170 10 152 10 118 Z";

    static readonly Skin Blue = new("#1FA8F0", "#C3E8FF", "#0B8ED6");
    static readonly Skin Gold = new("#FFC02E", "#FFF3C4", "#F09A12");

    sealed record Skin(string Back, string Belly, string Fin);

    /// <summary>One picture for each level of the whale. Each picture is a list of layers, from back to front.</summary>
    static readonly PetLayer[][] Levels =
    [
        [Rocking(Shell(Egg))],
        [Glow, Rocking(Shell(Egg)), Rocking(Crack)],
        [Face, PeepingEyes, Shell(LowerShell), Shell(UpperShell)],
        [.. HatchingWhale, Shell(LowerShell)],
        [.. SmallWhale],
        Whale(Blue, Headband),
        Whale(Blue, Glasses("#FF7A58")),
        [Shoes, .. Whale(Blue, Hat)],
        [Glow, .. Whale(Blue, Crown, Sparkles)],
        [Glow, .. Whale(Gold, Cape, Glasses("#E8455A"), Crown, Sparkles)],
    ];

    public static PetLayer[] Of(int level) => Levels[level - 1];

    // ---- The egg ----

    /// <summary>Creates a piece of eggshell. The shade and the spots are clipped to its outline.</summary>
    static PetLayer Shell(string outline) => new(
    [
        new(Cream, outline),
        new(Shade, "M 128 20 C 150 60 158 132 56 168 L 60 190 H 180 V 20 Z", ClipPath: outline),
        new(Spot, Discs((70, 76, 12), (122, 98, 14), (62, 132, 15), (112, 152, 11), (108, 54, 8), (154, 140, 9)), ClipPath: outline),
    ]);

    static PetLayer Rocking(PetLayer egg) => egg with { Joint = new(100, 176), Move = PetLayer.Swing(degrees: 3, seconds: 3.4f) };

    static PetLayer Crack => new([new("#8A6A3A", "M 40 104 L 60 96 L 72 110 L 90 92 L 106 112 L 124 96 L 138 108 L 161 98", LineWidth: 5)]);

    /// <summary>The part of the whale that is visible between the two halves of the shell.</summary>
    static PetLayer Face => new([new(Blue.Back, "M 50 84 H 149 V 130 H 50 Z")]);

    static PetLayer PeepingEyes => new(
        [new(Ink, Discs((82, 104, 9), (116, 104, 9))), new("#FFFFFF", Discs((79, 100, 3), (113, 100, 3)))],
        Joint: new(100, 104),
        Move: PetLayer.Blink);

    // ---- The whale ----

    /// <summary>A small whale with a piece of shell on its head. It is raised, because it sits in the lower half of the shell.</summary>
    static IEnumerable<PetLayer> HatchingWhale =>
        Whale(Blue, Shell(ShellHat)).Select(layer => layer.Sized(scale: 0.84f, offset: new(10, -22)));

    static IEnumerable<PetLayer> SmallWhale => Whale(Blue).Select(layer => layer.Sized(scale: 0.86f));

    /// <param name="worn">Layers with clothes and accessories, which cover the whale.</param>
    static PetLayer[] Whale(Skin skin, params PetLayer[] worn)
    {
        var tail = new PetLayer(
        [
            new(skin.Back, "M 96 168 C 146 172 172 140 168 94 L 152 92 C 152 116 140 128 110 128 Z"),
            new(skin.Back, "M 160 102 C 140 102 126 88 122 68 C 140 64 154 70 160 82 C 164 68 178 56 198 58 C 198 80 184 100 160 102 Z"),
        ], Joint: new(112, 148), Move: PetLayer.Swing(degrees: 4, seconds: 2.6f));
        var body = new PetLayer(
        [
            new(skin.Back, Body),
            new(skin.Belly, "M 0 120 C 34 134 56 122 72 128 C 92 136 98 152 98 180 H 0 Z", ClipPath: Body),
            new("#FF9EBB", Discs((66, 117, 7))),
        ]);
        var fin = new PetLayer(
        [
            new(skin.Fin, "M 88 140 C 104 134 118 142 120 158 C 120 172 104 178 92 172 C 84 166 82 148 88 140 Z"),
        ], Joint: new(94, 146), Move: PetLayer.Swing(degrees: 9, seconds: 1.9f));
        var eye = new PetLayer(
        [
            new(Ink, Discs((44, 104, 9))),
            new("#FFFFFF", Discs((41, 100, 3))),
        ], Joint: new(44, 104), Move: PetLayer.Blink);
        return [tail, body, fin, eye, .. worn];
    }

    // ---- Clothes ----

    static PetLayer Headband => new(
    [
        new(Red, "M 30 76 C 52 64 92 64 118 82", LineWidth: 10),
        new(Red, "M 118 82 L 134 70 M 118 82 L 138 86", LineWidth: 8),
    ]);

    static PetLayer Glasses(string color) => new(
    [
        new("#40FFFFFF", Discs((44, 104, 17))),
        new(color, Discs((44, 104, 18)), LineWidth: 6),
        new(color, "M 62 100 C 76 94 90 94 104 98 M 26 102 C 22 100 18 100 14 102", LineWidth: 6),
    ]);

    static PetLayer Hat => new(
    [
        new("#FFD23F", "M 30 70 C 50 48 104 50 118 76 C 96 68 54 64 30 70 Z"),
        new("#FFD23F", "M 50 62 C 48 36 62 26 78 28 C 96 30 104 44 100 66 C 84 60 66 58 50 62 Z"),
        new(Red, "M 50 60 C 68 55 86 57 100 63", LineWidth: 8),
    ]);

    static PetLayer Shoes => new(
    [
        new(Red, "M 34 162 C 34 156 52 156 54 162 L 56 172 C 58 182 54 184 50 184 L 22 184 C 16 184 18 174 26 172 C 32 170 34 168 34 162 Z"),
        new(Red, "M 78 164 C 78 158 96 158 98 164 L 100 174 C 102 184 98 186 94 186 L 66 186 C 60 186 62 176 70 174 C 76 172 78 170 78 164 Z"),
        new("#FFFFFF", "M 20 182 H 53 M 64 184 H 97", LineWidth: 6),
    ]);

    static PetLayer Crown => new(
    [
        new("#FFB02E", "M 46 64 L 40 34 L 56 46 L 70 26 L 84 46 L 100 34 L 96 64 C 80 58 62 58 46 64 Z"),
        new(Red, Discs((70, 50, 5))),
        new(Light, Discs((40, 33, 5), (70, 25, 5), (100, 33, 5))),
    ]);

    static PetLayer Cape => new(
        [new("#E8455A", "M 84 62 C 122 62 150 92 160 142 C 140 132 122 134 104 142 C 108 112 102 82 84 62 Z"), new(Light, Discs((90, 68, 7)))]);

    static PetLayer Sparkles => new(
        [new("#FFD23F", Stars((18, 50, 14), (134, 38, 16), (186, 142, 13), (14, 176, 10)))],
        Joint: new(100, 100),
        Move: PetLayer.Swing(degrees: 3, seconds: 3.1f));

    static PetLayer Glow => new([new("#FFF6D2", Discs((100, 106, 94))), new("#FFECAE", Discs((100, 106, 78)))]);
}

namespace Whale.Kit;

/// <summary>The background of a game: a colour gradient, hills or waves, and small floating objects.</summary>
/// <param name="TopColor">Colour at the top. It fades into <paramref name="BottomColor"/> at the bottom.</param>
/// <param name="FarHillColor">
/// Colour of the distant hills or waves. <paramref name="NearHillColor"/> is the colour of those in front.
/// </param>
/// <param name="FloatingObjects">The kind of floating objects.</param>
/// <param name="FloatingObjectSize">Width of the largest floating object, in screen points.</param>
/// <param name="Drift">Speed of the floating objects, in screen points per second.</param>
public sealed record Scenery(
    Color TopColor,
    Color BottomColor,
    Color FarHillColor,
    Color NearHillColor,
    FloatingObjects FloatingObjects,
    float FloatingObjectSize,
    Vector2 Drift)
{
    /// <summary>
    /// Height by which the hills are raised, in screen points. Use this if the game has its own ground in front of the hills.
    /// </summary>
    public float HillRise { get; init; }

    /// <summary>Opacity of the stars, from 0 to 1.</summary>
    public float StarOpacity { get; init; } = 0.8f;

    public static Scenery Sea { get; } = new(
        Color.Hex("#BDEEFF"), Color.Hex("#4FA6E2"), Color.Hex("#3F90D6"), Color.Hex("#276DB8"),
        FloatingObjects.Bubbles, FloatingObjectSize: 72, Drift: new(0, 14));

    public static Scenery Meadow { get; } = new(
        Color.Hex("#8FD9FF"), Color.Hex("#DDF6FF"), Color.Hex("#A6DE86"), Color.Hex("#7FCB5E"),
        FloatingObjects.Clouds, FloatingObjectSize: 380, Drift: new(9, 0));

    public static Scenery Beach { get; } = new(
        Color.Hex("#9FE3FF"), Color.Hex("#E3F8FF"), Color.Hex("#5CC6E8"), Color.Hex("#F6DFA6"),
        FloatingObjects.Clouds, FloatingObjectSize: 340, Drift: new(9, 0));

    public static Scenery Space { get; } = new(
        Color.Hex("#171340"), Color.Hex("#453285"), Color.Hex("#38297A"), Color.Hex("#251B58"),
        FloatingObjects.Stars, FloatingObjectSize: 12, Drift: new(-3, 0));

    /// <summary>
    /// Returns a background for pictures that only the trained eye sees through red and blue glasses. To this eye, the background looks
    /// almost black, so that the pictures stand out. To the other eye it is bright, because cheap glasses let some light of the pictures
    /// through, which would be visible on a dark background.
    /// </summary>
    public static Scenery ForTrainedEye(Eye trained)
    {
        // The left eye looks through the blue glass, which makes red look black. The right eye looks through the red glass, which makes
        // blue look black.
        return trained == Eye.Left ? Red : Blue;
    }

    static readonly Scenery Red = new(
        Color.Hex("#90162A"), Color.Hex("#881528"), Color.Hex("#7A1325"), Color.Hex("#6C1121"),
        FloatingObjects.None, FloatingObjectSize: 0, Drift: default);

    static readonly Scenery Blue = new(
        Color.Hex("#0C58C8"), Color.Hex("#0B54BE"), Color.Hex("#0A4CAC"), Color.Hex("#0A449A"),
        FloatingObjects.None, FloatingObjectSize: 0, Drift: default);

    /// <summary>A plain, motionless background for exercises in which nothing may distract the eye.</summary>
    public static Scenery Calm { get; } = new(
        Color.Hex("#2E6FB5"), Color.Hex("#1D4F8E"), Color.Clear, Color.Clear, FloatingObjects.None, FloatingObjectSize: 0, Drift: default);

    /// <summary>Returns a background of a single colour, for eye tests.</summary>
    public static Scenery Plain(Color color) => Calm with { TopColor = color, BottomColor = color };
}

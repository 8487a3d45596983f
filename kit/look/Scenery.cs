namespace Whale.Kit;

/// <summary>The background of a game, far behind its objects.</summary>
/// <param name="High">Colour at the top. It blends into <paramref name="Low"/> at the bottom.</param>
/// <param name="Far">Colour of the farther hills or waves. <paramref name="Near"/> is that of the nearer ones in front of them.</param>
/// <param name="Flecks">Whether bubbles, clouds or stars float in it.</param>
/// <param name="FleckSize">Width of the largest fleck, in points.</param>
/// <param name="Drift">Speed of the flecks, in points per second.</param>
public sealed record Scenery(Color High, Color Low, Color Far, Color Near, Flecks Flecks, float FleckSize, Vector2 Drift)
{
    /// <summary>Points by which the hills are raised, for a game with a ground of its own in front of them.</summary>
    public float Rise { get; init; }

    public static Scenery Sea { get; } = new(
        Color.Hex("#BDEEFF"), Color.Hex("#4FA6E2"), Color.Hex("#3F90D6"), Color.Hex("#276DB8"),
        Flecks.Bubbles, 72, new(0, 14));

    public static Scenery Meadow { get; } = new(
        Color.Hex("#8FD9FF"), Color.Hex("#DDF6FF"), Color.Hex("#A6DE86"), Color.Hex("#7FCB5E"),
        Flecks.Clouds, 380, new(9, 0));

    public static Scenery Beach { get; } = new(
        Color.Hex("#9FE3FF"), Color.Hex("#E3F8FF"), Color.Hex("#5CC6E8"), Color.Hex("#F6DFA6"),
        Flecks.Clouds, 340, new(9, 0));

    public static Scenery Space { get; } = new(
        Color.Hex("#171340"), Color.Hex("#453285"), Color.Hex("#38297A"), Color.Hex("#251B58"),
        Flecks.Stars, 12, new(-3, 0));

    /// <summary>Dark in every channel, for games that show different pictures to each eye.</summary>
    public static Scenery Night { get; } = new(
        Color.Hex("#101F3E"), Color.Hex("#0D1C38"), Color.Hex("#0C1A34"), Color.Hex("#0A162D"),
        Flecks.None, 0, default);

    /// <summary>
    /// Returns the night in a colour that the trained eye hardly sees. Pictures for that eye then stand out even without the glasses, as
    /// blue ones on a blue background wouldn't.
    /// </summary>
    public static Scenery NightFor(Eye trained) => trained == Eye.Left ? RedNight : Night;

    static readonly Scenery RedNight = Night with
    {
        High = Color.Hex("#481622"),
        Low = Color.Hex("#3C111C"),
        Far = Color.Hex("#35101A"),
        Near = Color.Hex("#2B0C15"),
    };

    /// <summary>Still and plain, for exercises in which nothing may distract the eye.</summary>
    public static Scenery Calm { get; } = new(
        Color.Hex("#2E6FB5"), Color.Hex("#1D4F8E"), Color.Clear, Color.Clear, Flecks.None, 0, default);

    /// <summary>Returns a scenery of a single colour, for eye tests.</summary>
    public static Scenery Even(Color color) => Calm with { High = color, Low = color };
}

namespace Whale.Kit;

/// <summary>The world in which a game plays, as it is seen far behind it.</summary>
/// <param name="High">The colour at the top, which turns into the one further down.</param>
/// <param name="Far">Hills or waves, and the nearer ones before them.</param>
/// <param name="Flecks">What floats in it: bubbles, clouds or stars.</param>
/// <param name="FleckSize">How wide the largest one is.</param>
/// <param name="Drift">Points that they move in a second.</param>
public sealed record Scenery(Color High, Color Low, Color Far, Color Near, Flecks Flecks, float FleckSize, Vector2 Drift)
{
    /// <summary>Points by which the hills stand higher, for a game that has a ground of its own before them.</summary>
    public float Rise { get; init; }

    /// <summary>Opacity of the stars, from 0 to 1.</summary>
    public float StarOpacity { get; init; } = 0.8f;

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

    /// <summary>Dark in every colour, for games that show each eye its own things.</summary>
    public static Scenery Night { get; } = new(
        Color.Hex("#101F3E"), Color.Hex("#0D1C38"), Color.Hex("#0C1A34"), Color.Hex("#0A162D"),
        Flecks.None, 0, default);

    /// <summary>
    /// The night in a colour that the trained eye hardly sees. What it alone sees stands out there without the glasses too, which blue
    /// things wouldn't on a blue ground.
    /// </summary>
    public static Scenery NightFor(Eye trained) => trained == Eye.Left ? RedNight : Night;

    static readonly Scenery RedNight = Night with
    {
        High = Color.Hex("#481622"),
        Low = Color.Hex("#3C111C"),
        Far = Color.Hex("#35101A"),
        Near = Color.Hex("#2B0C15"),
    };

    /// <summary>Still and even, for exercises in which nothing else may catch the eye.</summary>
    public static Scenery Calm { get; } = new(
        Color.Hex("#2E6FB5"), Color.Hex("#1D4F8E"), Color.Clear, Color.Clear, Flecks.None, 0, default);

    /// <summary>One colour everywhere, for what the eyes are tested with.</summary>
    public static Scenery Even(Color color) => Calm with { High = color, Low = color };
}

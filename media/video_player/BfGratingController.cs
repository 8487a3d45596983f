namespace Whale.Media.VideoPlayer;

/// <summary>
/// Changes the pattern of a grating every few seconds. Each pattern appears in black and white, and then in red and yellow.
/// </summary>
public sealed class BfGratingController : Component
{
    static readonly (Color First, Color Second)[] ColorPairs =
    [
        (Color.Black, Color.White),
        (new(1, 0, 0), new(1, 0.92f, 0)), // red and yellow
    ];

    static readonly (GratingPattern Pattern, GratingMotion Motion)[] SlidingPatterns =
    [
        (GratingPattern.Plain, GratingMotion.Blink),
        (GratingPattern.Squares, GratingMotion.Slide),
        (GratingPattern.Checks, GratingMotion.Slide),
        (GratingPattern.Plain, GratingMotion.Blink),
        (GratingPattern.Dots, GratingMotion.Slide),
        (GratingPattern.Diamonds, GratingMotion.Slide),
    ];

    static readonly (GratingPattern Pattern, GratingMotion Motion)[] TurningPatterns =
    [
        (GratingPattern.Plain, GratingMotion.Blink),
        (GratingPattern.Squares, GratingMotion.Turn),
        (GratingPattern.Checks, GratingMotion.Turn),
        (GratingPattern.Plain, GratingMotion.Blink),
        (GratingPattern.Dots, GratingMotion.Turn),
        (GratingPattern.Diamonds, GratingMotion.Turn),
        (GratingPattern.Plain, GratingMotion.Blink),
        (GratingPattern.Rays, GratingMotion.Turn),
        (GratingPattern.Circles, GratingMotion.Still),
    ];

    static readonly (GratingPattern Pattern, GratingMotion Motion)[] WholeSequence =
        [.. SlidingPatterns, .. TurningPatterns, .. SlidingPatterns];

    /// <summary>Width of a stripe in screen points.</summary>
    public float stripeWidth = 60;

    /// <summary>
    /// Speed of the pattern. Its unit depends on the <see cref="GratingMotion"/>. Above 3, the pattern flashes more than three times per
    /// second, which can trigger a seizure.
    /// </summary>
    public float motionSpeed = 1;

    /// <summary>Seconds for which each pattern is shown in each pair of colours.</summary>
    public float stepDuration = 4;

    public required Grating grating { get; init; }

    protected override void OnEnable() => Run(PlaySequenceLoop());

    protected override void OnUpdate() => grating.MotionTime += Time.Delta;

    IEnumerator<Wait> PlaySequenceLoop()
    {
        grating.StripeWidth = stripeWidth;
        grating.Speed = motionSpeed;
        while (true)
        {
            foreach (var (pattern, motion) in WholeSequence)
            {
                grating.Pattern = pattern;
                grating.Motion = motion;
                foreach (var (first, second) in ColorPairs)
                {
                    grating.First = first;
                    grating.Second = second;
                    grating.MotionTime = 0;
                    yield return Wait.Seconds(stepDuration);
                }
            }
        }
    }
}

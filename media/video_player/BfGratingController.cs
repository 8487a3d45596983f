namespace Whale.Media.VideoPlayer;

/// <summary>
/// Changes the pattern of a grating every few seconds. Each pattern appears in black and white, and then in red and yellow.
/// </summary>
public sealed class BfGratingController : Component
{
    static readonly (Color First, Color Second)[] Colors = [(Color.Black, Color.White), (new(1, 0, 0), new(1, 0.92f, 0))];

    static readonly (GratingPattern Pattern, GratingMotion Motion)[] Sequence1 =
    [
        (GratingPattern.Plain, GratingMotion.Blink),
        (GratingPattern.Squares, GratingMotion.Slide),
        (GratingPattern.Checks, GratingMotion.Slide),
        (GratingPattern.Plain, GratingMotion.Blink),
        (GratingPattern.Dots, GratingMotion.Slide),
        (GratingPattern.Diamonds, GratingMotion.Slide),
    ];

    static readonly (GratingPattern Pattern, GratingMotion Motion)[] Sequence2 =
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

    public required Grating grating { get; init; }
    const float stripeWidth = 60;
    const float motionSpeed = 1;
    const float stepDuration = 4;

    protected override void OnEnable() => Run(PlaySequenceLoop());

    protected override void OnUpdate() => grating.MotionTime += Time.Delta;

    IEnumerator<Wait> PlaySequenceLoop()
    {
        while (true)
            foreach (var (pattern, motion) in (IEnumerable<(GratingPattern, GratingMotion)>)[.. Sequence1, .. Sequence2, .. Sequence1])
                foreach (var (first, second) in Colors)
                {
                    (grating.Pattern, grating.Motion, grating.First, grating.Second) = (pattern, motion, first, second);
                    (grating.StripeWidth, grating.Speed, grating.MotionTime) = (stripeWidth, motionSpeed, 0);
                    yield return Wait.Seconds(stepDuration);
                }
    }
}

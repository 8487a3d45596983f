namespace Whale.Runners.SpeedTunnel;

/// <summary>Shows moving stripes on all walls, except during sudden movements of the whale.</summary>
public sealed class WallTextureController : Component
{
    /// <summary>Width of a stripe in points. One world unit is 108 points.</summary>
    public const float stripeWidth = 360;

    public const float motionSpeed = 1;

    /// <summary>
    /// The stripes on the walls disappear for this many seconds after a sudden movement of the whale, so that they don't flash.
    /// </summary>
    const float Turn = 1;

    /// <summary>Durations of the stripes' fade-out and fade-in, in seconds.</summary>
    const float FadeOut = 0.03f, FadeIn = 0.5f;

    /// <summary>The stripes disappear if the child starts or stops steering more than this many times within a second.</summary>
    const int CalmSteps = 4;

    public vx_GameManager game;
    public vx_ChangerManager sides;
    public Grating[] renderers = [];

    readonly Queue<double> steps = [];
    int direction;
    float customTime;
    float contrast;
    double turnEnd;

    protected override void OnStart()
    {
        sides.Changed.Add(_ => turnEnd = Time.Now + Turn);
        foreach (var wall in renderers)
            (wall.Pattern, wall.StripeWidth, wall.Motion, wall.Speed) = (GratingPattern.Stripes, stripeWidth, GratingMotion.Slide, motionSpeed);
    }

    protected override void OnUpdate()
    {
        customTime += Time.Delta;
        CountSteps();
        if (steps.Count > CalmSteps) turnEnd = Time.Now + Turn;
        contrast = Math.Clamp(contrast + (Time.Now < turnEnd || !game.IsPlaying ? -Time.Delta / FadeOut : Time.Delta / FadeIn), 0, 1);
        foreach (var wall in renderers)
        {
            wall.MotionTime = customTime;
            (wall.First, wall.Second) = (Color.Lerp(Props.Far, Color.Black, contrast), Color.Lerp(Props.Far, Color.White, contrast));
        }
    }

    /// <summary>Records when the child starts or stops steering, and removes entries older than a second.</summary>
    void CountSteps()
    {
        for (var now = game.player.MoveDirection; direction != now; direction += Math.Sign(now - direction)) steps.Enqueue(Time.Now);
        while (steps.TryPeek(out var first) && first <= Time.Now - 1) steps.Dequeue();
    }
}

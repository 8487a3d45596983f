namespace Whale.Runners.SpeedTunnel;

/// <summary>
/// Gives all walls of the tunnel one grating, which moves with the game's time: slowly in slow motion, and not in a pause.
/// While the view turns to another side the walls are even, and so they are when nobody flies: stripes would sweep over the screen and
/// flash. Before them the whale would flash as well, where a hasty hand steers it to and fro.
/// </summary>
public sealed class WallTextureController : Component
{
    /// <summary>In points of the screen, for a wall that stands where the view is ten units high.</summary>
    public const float stripeWidth = 360;

    public const float motionSpeed = 1;

    /// <summary>Seconds for which a turn lasts until all lies still again, and those in which the stripes go and come back.</summary>
    const float Turn = 1;

    const float FadeOut = 0.03f, FadeIn = 0.5f;

    /// <summary>As many presses and releases a second aren't hasty. From left to right it is both.</summary>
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
            wall.Clock = customTime;
            (wall.First, wall.Second) = (Color.Lerp(Props.Far, Color.Black, contrast), Color.Lerp(Props.Far, Color.White, contrast));
        }
    }

    /// <summary>Those of the last second.</summary>
    void CountSteps()
    {
        for (var now = game.player.MoveDirection; direction != now; direction += Math.Sign(now - direction)) steps.Enqueue(Time.Now);
        while (steps.TryPeek(out var first) && first <= Time.Now - 1) steps.Dequeue();
    }
}

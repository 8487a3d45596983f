namespace Whale.Runners.SpeedTunnel;

/// <summary>
/// Shows moving stripes on all walls. The stripes disappear for a moment when the whale changes to another wall, or when the child steers
/// hastily.
/// </summary>
public sealed class WallTextureController : Component
{
    /// <summary>Width of a stripe in points. One world unit is 108 points.</summary>
    public const float stripeWidth = 360;

    public const float motionSpeed = 1;

    /// <summary>
    /// Despite its name, this is a duration: the stripes on the walls disappear for this many seconds after a sudden movement of the whale,
    /// so that they don't flash.
    /// </summary>
    const float Turn = 1;

    /// <summary>Seconds in which the stripes disappear.</summary>
    const float FadeOut = 0.03f;

    /// <summary>Seconds in which the stripes appear again.</summary>
    const float FadeIn = 0.5f;

    /// <summary>The stripes disappear if the child starts or stops steering more than this many times within a second.</summary>
    const int MaxCalmChanges = 4;

    public vx_GameManager game;
    public vx_ChangerManager wallTracker;

    /// <summary>The walls.</summary>
    public Grating[] renderers = [];

    /// <summary>Times within the last second at which the child has started or stopped steering.</summary>
    readonly Queue<double> steeringChangeTimes = [];

    /// <summary>Direction in which the child steered at the last update: -1 for left, 1 for right, or 0.</summary>
    int direction;

    /// <summary>
    /// Seconds since the scene was opened, without pauses. They move the stripes. <c>Time.Now</c> counts from the start of the app, so it
    /// could become too large for a precise float.
    /// </summary>
    float customTime;

    /// <summary>Contrast of the stripes, from 0 to 1. At 0, the walls have a single colour.</summary>
    float contrast;

    /// <summary>Time until which the stripes stay hidden.</summary>
    double hiddenUntil;

    protected override void OnStart()
    {
        wallTracker.Changed.Add(_ => HideStripes());
        foreach (var wall in renderers)
        {
            wall.Pattern = GratingPattern.Stripes;
            wall.StripeWidth = stripeWidth;
            wall.Motion = GratingMotion.Slide;
            wall.Speed = motionSpeed;
        }
    }

    void HideStripes() => hiddenUntil = Time.Now + Turn;

    protected override void OnUpdate()
    {
        customTime += Time.Delta;
        CountSteeringChanges();
        if (steeringChangeTimes.Count > MaxCalmChanges) HideStripes();

        var isHidden = Time.Now < hiddenUntil || !game.IsPlaying;
        var change = isHidden ? -Time.Delta / FadeOut : Time.Delta / FadeIn;
        contrast = Math.Clamp(contrast + change, 0, 1);
        var darkColor = Color.Lerp(Props.FogColor, Color.Black, contrast);
        var lightColor = Color.Lerp(Props.FogColor, Color.White, contrast);
        foreach (var wall in renderers)
        {
            wall.MotionTime = customTime;
            wall.First = darkColor;
            wall.Second = lightColor;
        }
    }

    /// <summary>Records when the child starts or stops steering, and removes entries older than a second.</summary>
    void CountSteeringChanges()
    {
        // A change from left to right counts twice: the child stops steering left and starts steering right.
        while (direction != game.player.MoveDirection)
        {
            direction += Math.Sign(game.player.MoveDirection - direction);
            steeringChangeTimes.Enqueue(Time.Now);
        }
        while (steeringChangeTimes.TryPeek(out var oldest) && oldest <= Time.Now - 1) steeringChangeTimes.Dequeue();
    }
}

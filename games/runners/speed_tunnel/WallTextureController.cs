namespace Whale.Runners.SpeedTunnel;

/// <summary>
/// Gives all walls of the tunnel one grating, which moves with the game's time: slowly in slow motion, and not in a pause.
/// While the view turns to another side the walls are even: stripes would sweep over the screen and flash.
/// </summary>
public sealed class WallTextureController : Component
{
    /// <summary>In points of the screen, for a wall that stands where the view is ten units high.</summary>
    public const float stripeWidth = 360;

    public const float motionSpeed = 2;

    /// <summary>Seconds for which the view turns, and those in which the stripes go and come again.</summary>
    const float Turn = 0.7f, FadeOut = 0.03f, FadeIn = 0.3f;

    /// <summary>Where the even colour lies between the two others: as light as the lights along the edges.</summary>
    const float Evenness = 0.8f;

    public vx_ChangerManager sides;
    public Grating[] renderers = [];

    float customTime;
    float contrast = 1;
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
        contrast = Math.Clamp(contrast + (Time.Now < turnEnd ? -Time.Delta / FadeOut : Time.Delta / FadeIn), 0, 1);
        var even = Color.Lerp(Color.Black, Color.White, Evenness);
        foreach (var wall in renderers)
        {
            wall.Clock = customTime;
            (wall.First, wall.Second) = (Color.Lerp(even, Color.Black, contrast), Color.Lerp(even, Color.White, contrast));
        }
    }
}

using static Whale.Runners.SpeedTunnel.vx_GlobalEvents;

namespace Whale.Runners.SpeedTunnel;

/// <summary>
/// Gives all walls of the tunnel one grating, which moves with the game's time: slowly in slow motion, and not in a pause.
/// While the view turns to another side the walls are even: stripes would sweep over the screen and flash.
/// </summary>
public sealed class WallTextureController : Component
{
    public Grating[] renderers = [];
    public Color gratingColor1 = Color.Black;
    public Color gratingColor2 = Color.White;

    /// <summary>In points of the screen, for a wall that stands where the view is ten units high.</summary>
    public float stripeWidth = 50;

    public float motionSpeed = 1;
    public GratingPattern gratingType = GratingPattern.Stripes;
    public GratingMotion motionType = GratingMotion.Slide;

    /// <summary>Seconds for which the view turns, and those in which the stripes go and come again.</summary>
    const float Turn = 0.7f, FadeOut = 0.03f, FadeIn = 0.3f;

    /// <summary>Where the even colour lies between the two others: as light as the lights along the edges.</summary>
    const float Evenness = 0.8f;

    float customTime;
    float contrast = 1;
    double turnEnd;

    protected override void OnStart()
    {
        vx_Event.Global.AddListener<OnChangeSide>(_ => turnEnd = Time.Now + Turn);
        if (renderers.Length == 0) Log.Warning("WallTextureController: 没有配置renderer");
        foreach (var wall in renderers)
        {
            (wall.Pattern, wall.StripeWidth, wall.Motion, wall.Speed) = (gratingType, stripeWidth, motionType, motionSpeed);
        }
    }

    protected override void OnUpdate()
    {
        customTime += Time.Delta;
        contrast = Math.Clamp(contrast + (Time.Now < turnEnd ? -Time.Delta / FadeOut : Time.Delta / FadeIn), 0, 1);
        var even = Color.Lerp(gratingColor1, gratingColor2, Evenness);
        foreach (var wall in renderers)
        {
            wall.Clock = customTime;
            (wall.First, wall.Second) = (Color.Lerp(even, gratingColor1, contrast), Color.Lerp(even, gratingColor2, contrast));
        }
    }
}

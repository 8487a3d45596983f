namespace Whale.Runners.SpeedTunnel;

/// <summary>Gives all walls of the tunnel one grating, which moves with the game's time: slowly in slow motion, and not in a pause.</summary>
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

    float customTime;

    protected override void OnStart()
    {
        if (renderers.Length == 0) Log.Warning("WallTextureController: 没有配置renderer");
        foreach (var wall in renderers)
        {
            (wall.Pattern, wall.StripeWidth, wall.First, wall.Second) = (gratingType, stripeWidth, gratingColor1, gratingColor2);
            (wall.Motion, wall.Speed) = (motionType, motionSpeed);
        }
    }

    protected override void OnUpdate()
    {
        customTime += Time.Delta;
        foreach (var wall in renderers) wall.Clock = customTime;
    }
}

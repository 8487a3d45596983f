namespace Whale.Runners.SpeedTunnel;

/// <summary>
/// Shows moving stripes or pictures on all walls. The stripes disappear for a moment when the whale changes to another wall, or when the
/// child steers hastily.
/// </summary>
public sealed class WallTextureController : Component
{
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

    // After changing one of these four values, check that nothing flashes: ./bench --flashes SpeedTunnel

    /// <summary>Width of a stripe in points. One world unit is 108 points. Stripes that are narrower than 90 points can flash.</summary>
    public float stripeWidth = 360;

    /// <summary>Pattern on the walls.</summary>
    public GratingPattern gratingType = GratingPattern.Stripes;

    /// <summary>Movement of the pattern.</summary>
    public GratingMotion motionType = GratingMotion.Slide;

    /// <summary>
    /// Speed of the pattern. Its unit depends on the <see cref="motionType"/>. Stripes that slide flash at speeds above 3, and a pattern
    /// that blinks does so above 1.
    /// </summary>
    public float motionSpeed = 1;

    public vx_GameManager game;
    public vx_ChangerManager wallTracker;

    /// <summary>The walls.</summary>
    public Grating[] renderers = [];

    /// <summary>Colours of the stripes. If there are several pairs, they take turns.</summary>
    public (Color First, Color Second)[] colorGroups = [(Color.Black, Color.White)];

    /// <summary>Seconds for which the stripes have the same colours.</summary>
    public float colorGroupInterval = 3;

    /// <summary>Pictures that the walls show in turn, instead of stripes. The scene has to set them. By default, there are none.</summary>
    public Art[] textures = [];

    /// <summary>Seconds for which the walls show the same picture.</summary>
    public float switchInterval = 2;

    /// <summary>Material of walls that show pictures. Each picture is as wide as a wall, and repeats along the tunnel.</summary>
    readonly Material pictureMaterial = new() { SelfIllumination = 1, Repeat = new(1, Tunnel.Length / Tunnel.Width) };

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
            wall.Pattern = gratingType;
            wall.StripeWidth = stripeWidth;
            wall.Motion = motionType;
            wall.Speed = motionSpeed;
            if (textures.Length > 0) ReplaceByPictures(wall);
        }
    }

    void ReplaceByPictures(Grating wall)
    {
        wall.IsEnabled = false;
        var pictures = wall.Node.Parent!.AddChild("Pictures").Add(new Model { Mesh = Mesh.Plane, Material = pictureMaterial });
        const float distanceBehindFog = 0.1f; // The fog lies on the wall, and both would flicker in the same place.
        pictures.Node.LocalPosition = wall.Node.LocalPosition - Vector3.UnitY * distanceBehindFog;
        pictures.Node.LocalScale = new(Tunnel.Width, 1, Tunnel.Length);
    }

    void HideStripes() => hiddenUntil = Time.Now + Turn;

    protected override void OnUpdate()
    {
        customTime += Time.Delta;
        if (textures.Length > 0) pictureMaterial.Art = InTurn(textures, switchInterval);
        CountSteeringChanges();
        if (steeringChangeTimes.Count > MaxCalmChanges) HideStripes();

        var isHidden = Time.Now < hiddenUntil || !game.IsPlaying;
        var change = isHidden ? -Time.Delta / FadeOut : Time.Delta / FadeIn;
        contrast = Math.Clamp(contrast + change, 0, 1);
        var colors = InTurn(colorGroups, colorGroupInterval);
        foreach (var wall in renderers)
        {
            wall.MotionTime = customTime;
            wall.First = Color.Lerp(Props.FogColor, colors.First, contrast);
            wall.Second = Color.Lerp(Props.FogColor, colors.Second, contrast);
        }
    }

    /// <summary>Returns each of the items for this many seconds, again and again.</summary>
    T InTurn<T>(T[] items, float seconds) => items[(int)(customTime / seconds) % items.Length];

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

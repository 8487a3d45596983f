namespace Whale.TapGames.CoinsStars;

/// <summary>A coin or a star. It falls straight, sways from side to side, or fades in and out.</summary>
public sealed class pxelFallingItem : Component
{
    /// <summary>Units per second.</summary>
    public float pxelFallSpeed = 2;

    /// <summary>Points for catching the object.</summary>
    public int ScoreValue = 10;

    /// <summary>Largest sideways speed of a swaying object, in units per second.</summary>
    public float pxelDriftAmplitude = 0.8f;

    /// <summary>Angular frequency with which objects sway, in radians per second.</summary>
    public float pxelDriftFrequency = 2;

    /// <summary>Opacity of a fading object when it is least visible, from 0 to 1.</summary>
    public float pxelBlinkMinAlpha = 0.2f;

    /// <summary>
    /// Angular frequency with which objects fade in and out, in radians per second. Above 18, they flash more than three times per second,
    /// which is safe only for small objects.
    /// </summary>
    public float pxelBlinkFrequency = 6;

    public required pxelItemType ItemType;
    public pxelFallStyle fallStyle;

    /// <summary>Seconds by which the swaying of this object differs from others, so that they don't all sway in step.</summary>
    float driftTimeOffset;

    protected override void OnStart()
    {
        driftTimeOffset = Random.Range(0f, 10);
        this.OnLeaveView(Node.Destroy);
    }

    protected override void OnUpdate()
    {
        var driftSpeed = fallStyle == pxelFallStyle.Drift ? DriftSpeed() : 0;
        Node.Position2D += new Vector2(driftSpeed, -pxelFallSpeed) * Time.Delta;
        if (fallStyle == pxelFallStyle.Blink) Blink();
    }

    float DriftSpeed()
    {
        var driftTime = Time.AnimationNow + driftTimeOffset;
        return pxelDriftAmplitude * MathF.Sin(driftTime * pxelDriftFrequency);
    }

    void Blink()
    {
        var wave = MathF.Sin(Time.AnimationNow * pxelBlinkFrequency);
        var visibility = (wave + 1) / 2; // from 0 to 1
        var picture = Node.Get<Picture>()!;
        picture.Tint = picture.Tint.WithAlpha(float.Lerp(pxelBlinkMinAlpha, 1, visibility));
    }
}

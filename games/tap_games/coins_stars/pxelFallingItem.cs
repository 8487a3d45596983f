namespace Whale.TapGames.CoinsStars;

/// <summary>A coin or a star. It falls straight, sways from side to side, or fades in and out.</summary>
public sealed class pxelFallingItem : Component
{
    const float pxelDriftAmplitude = 0.8f;
    const float pxelBlinkMinAlpha = 0.2f;

    /// <summary>Angular frequencies with which objects sway and fade, in radians per second.</summary>
    const float pxelDriftFrequency = 2, pxelBlinkFrequency = 6;

    /// <summary>Units per second.</summary>
    public const float pxelFallSpeed = 2;

    public const int ScoreValue = 10;

    public required pxelItemType ItemType;
    public pxelFallStyle fallStyle;

    float driftSeed;

    protected override void OnStart()
    {
        driftSeed = Random.Range(0f, 10);
        this.OnLeaveView(Node.Destroy);
    }

    protected override void OnUpdate()
    {
        var now = (float)Time.Now;
        var drift = fallStyle == pxelFallStyle.Drift ? pxelDriftAmplitude * MathF.Sin((now + driftSeed) * pxelDriftFrequency) : 0;
        Node.Position2D += new Vector2(drift, -pxelFallSpeed) * Time.Delta;
        if (fallStyle != pxelFallStyle.Blink) return;
        var picture = Node.Get<Picture>()!;
        picture.Tint = picture.Tint.WithAlpha(float.Lerp(pxelBlinkMinAlpha, 1, (MathF.Sin(now * pxelBlinkFrequency) + 1) / 2));
    }
}

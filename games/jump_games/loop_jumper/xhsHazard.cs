namespace Whale.Jumps.LoopJumper;

/// <summary>
/// A burr. It flies in from outside, in front of the wheel's rim, and then rolls around on the inside of the wheel until the hamster jumps
/// on it.
/// </summary>
public sealed class xhsHazard : xhsBall
{
    /// <summary>Seconds that a new burr takes to reach the wheel.</summary>
    const float FlySeconds = 2;

    /// <summary>Distance of a new burr from the centre, as a multiple of the wheel's radius.</summary>
    const float StartRadiusFraction = 3;

    const float MinLapTimeFactor = 0.6f;
    const float MaxLapTimeFactor = 1.4f;

    /// <summary>
    /// The burr's lap time differs from the hamster's by at least this fraction, because at equal speed the two would never meet.
    /// </summary>
    const float MinDifference = 0.3f;

    /// <summary>Width of a burr whose <see cref="LapTimeFactor"/> is 1, in units. Slower burrs are wider.</summary>
    const float UsualWidth = 1.25f;

    /// <summary>Time that this burr takes for one lap of the wheel, divided by the time that the hamster takes.</summary>
    public float LapTimeFactor { get; private set; }

    /// <summary>Radius of this burr. A burr with a scale of 1 is one unit wide.</summary>
    float BurrRadius => Node.UniformScale / 2;

    protected override float CenterHeight => BurrRadius;

    /// <summary>Makes the burr slower or faster than the hamster, by a random amount. This also sets its size.</summary>
    public void ChooseLapTimeFactor(bool isSlow)
    {
        if (isSlow) LapTimeFactor = Random.Range(1 + MinDifference, MaxLapTimeFactor);
        else LapTimeFactor = Random.Range(MinLapTimeFactor, 1 - MinDifference);
        Node.UniformScale = LapTimeFactor * UsualWidth;
    }

    protected override void OnStart()
    {
        RadiusFraction = StartRadiusFraction;
        this.Animate(from: StartRadiusFraction, to: 1, FlySeconds, fraction => RadiusFraction = fraction);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // The burr rolls without slipping. It already rotates in the same way while it flies in.
        Node.LocalAngle = -Angle * xhsCircle.Radius / BurrRadius;
    }

    public void BurstOpen()
    {
        this.ShowBurst();
        Sound.Play(Sounds.Pop);
        Node.Destroy();
    }

    /// <summary>Makes the burr jump when the hamster lands, as if it were frightened.</summary>
    public void Flinch() => this.PunchScale(1.15f);
}

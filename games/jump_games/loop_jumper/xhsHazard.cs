namespace Whale.Jumps.LoopJumper;

/// <summary>A burr that flies in from outside, and rolls around the wheel until the hamster jumps on it.</summary>
public sealed class xhsHazard : xhsBall
{
    /// <summary>Seconds that a new burr takes to reach the wheel.</summary>
    const float FlySeconds = 2;

    /// <summary>Distance of a new burr from the centre, as a multiple of the wheel's radius.</summary>
    const float StartRadiusFraction = 3;

    const float MinSlowness = 0.6f;
    const float MaxSlowness = 1.4f;

    /// <summary>
    /// The burr's lap time differs from the hamster's by at least this fraction, because at equal speed the two would never meet.
    /// </summary>
    const float MinDifference = 0.3f;

    /// <summary>Width of a burr whose <see cref="Slowness"/> is 1, in units. Slower burrs are wider.</summary>
    const float Width = 1.25f;

    /// <summary>Time that this burr takes for one lap of the wheel, divided by the time that the hamster takes.</summary>
    public float Slowness { get; private set; }

    protected override float CenterHeight => Node.UniformScale / 2;

    /// <summary>Makes the burr slower or faster than the hamster, by a random amount. This also sets its size.</summary>
    public void ChooseSlowness(bool isSlow)
    {
        if (isSlow) Slowness = Random.Range(1 + MinDifference, MaxSlowness);
        else Slowness = Random.Range(MinSlowness, 1 - MinDifference);
        Node.UniformScale = Slowness * Width;
    }

    protected override void OnStart()
    {
        RadiusFraction = StartRadiusFraction;
        this.Animate(from: StartRadiusFraction, to: 1, FlySeconds, fraction => RadiusFraction = fraction);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // The burr rolls on the inside of the wheel without slipping. A burr that still flies in rotates in the same way.
        Node.LocalAngle = -Angle * xhsCircle.Radius / CenterHeight;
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

namespace Whale.Jumps.LoopJumper;

/// <summary>A burr that flies in from outside, and rolls around the wheel until the hamster jumps on it.</summary>
public sealed class xhsHazard : xhsBall
{
    const float FlySeconds = 2, FromOutside = 3;
    const float Smallest = 0.6f, Largest = 1.4f;

    /// <summary>
    /// The burr's lap time differs from the hamster's by at least this fraction, because at equal speed the two would never meet.
    /// </summary>
    const float MinDifference = 0.3f;

    /// <summary>Width of a burr whose <see cref="Slowness"/> is 1, in units. Slower burrs are wider.</summary>
    const float Width = 1.25f;

    /// <summary>Time that this burr takes for one lap of the wheel, divided by the time that the hamster takes.</summary>
    public float Slowness { get; private set; }

    /// <summary>Whether the burr is slower than the hamster.</summary>
    public bool IsSlow
    {
        get => Slowness > 1;
        set
        {
            Slowness = value ? Random.Range(1 + MinDifference, Largest) : Random.Range(Smallest, 1 - MinDifference);
            Node.UniformScale = Slowness * Width;
        }
    }

    protected override float Height => Node.UniformScale / 2;

    protected override void OnStart()
    {
        Reach = FromOutside;
        this.Animate(FromOutside, 1, FlySeconds, reach => Reach = reach);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Node.LocalAngle = -Angle * xhsCircle.Radius / Height;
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

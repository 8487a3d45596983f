namespace Whale.Jumps.LoopJumper;

/// <summary>A burr that flies in from outside, and rolls around the ring until the hamster jumps on it.</summary>
public sealed class xhsHazard : xhsBall
{
    const float FlySeconds = 2, FromOutside = 3;
    const float Smallest = 0.6f, Largest = 1.4f;

    /// <summary>From the hamster's own pace. Who runs just as fast would never meet it.</summary>
    const float LeastDifference = 0.3f;

    /// <summary>Units that one of the hamster's pace is wide.</summary>
    const float Width = 1.25f;

    /// <summary>So many laps of the player it takes for one of its own. The small ones are quick.</summary>
    public float Slowness { get; private set; }

    /// <summary>Whether the hamster runs up to it, not the other way round.</summary>
    public bool IsSlow
    {
        get => Slowness > 1;
        set
        {
            Slowness = value ? Random.Range(1 + LeastDifference, Largest) : Random.Range(Smallest, 1 - LeastDifference);
            Node.Zoom = Slowness * Width;
        }
    }

    protected override float Height => Node.Zoom / 2;

    protected override void OnStart()
    {
        Reach = FromOutside;
        this.Animate(FromOutside, 1, FlySeconds, reach => Reach = reach);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Node.Angle = -Angle * xhsCircle.Radius / Height;
    }

    public void BurstOpen()
    {
        this.Burst();
        Sound.Play(Sounds.Pop);
        Node.Destroy();
    }

    /// <summary>Starts at somebody who landed with a thump.</summary>
    public void Flinch() => this.Pop(1.15f);
}

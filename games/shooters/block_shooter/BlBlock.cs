namespace Whale.Shooters.BlockShooter;

/// <summary>A block that sinks. Each drop of water lowers its number by 1, and at 0 the block bursts.</summary>
public sealed class BlBlock : Component
{
    public int value { get; private set; }

    public void SetValue(int number)
    {
        value = Math.Max(0, number);
        if (value > 0) this.SetPicture(Props.Blocks[value - 1]);
    }

    protected override void OnCreate() => this.OnLeaveView(Node.Destroy);

    protected override void OnUpdate()
    {
        if (World.Find<BlGameManager>() is not { IsPlaying: true } game) return;
        Node.Position2D -= new Vector2(0, game.blockManager.blockFallSpeed * Time.Delta);
    }

    public void TakeDamage(int damage)
    {
        SetValue(value - damage);
        if (value > 0)
        {
            Sound.Play(Sounds.Knock);
            this.PunchScale(0.92f);
            return;
        }

        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Confetti, width: 5);
        Sound.Play(Sounds.Pop);
        World.Find<BlGameManager>()?.AddScore();
        Node.Destroy();
    }
}

namespace Whale.Shooters.RivalShooter;

/// <summary>An enemy or meteor that comes down. The ship must not touch it, but can destroy it.</summary>
public abstract class FjTarget : Component
{
    /// <summary>Number of hits by bullets until the object is destroyed.</summary>
    public required int health;

    /// <summary>Units per second.</summary>
    public float speed = 2;

    /// <summary>Direction of flight, as a unit vector.</summary>
    public Vector2 movement = new(0, -1);

    protected override void OnCreate() => this.OnLeaveView(Node.Destroy);
    protected override void OnUpdate() => Node.Position2D += movement * speed * Time.Delta;

    public void TakeDamage(int amount)
    {
        // A second shot may hit in the frame in which the object is destroyed.
        if (health <= 0) return;
        health -= amount;
        if (health > 0)
        {
            Sound.Play(Sounds.Hit);
            this.PunchScale(1.1f);
            return;
        }
        Explode();
        Node.Destroy();
    }

    /// <summary>Shows that the object is destroyed. <see cref="TakeDamage"/> removes its node.</summary>
    protected abstract void Explode();
}

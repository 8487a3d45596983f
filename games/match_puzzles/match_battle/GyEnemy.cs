namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>An enemy that jumps out of the ground, walks to the hero and strikes until it is beaten.</summary>
public sealed class GyEnemy : Component
{
    /// <summary>Seconds from the beginning of the arm's swing until it hits the hero.</summary>
    const float StrikeDelay = 0.3f;

    /// <summary>Seconds from the enemy's death until it has disappeared.</summary>
    const float FallSeconds = 1.2f;

    /// <summary>The last part of <see cref="FallSeconds"/>, in which the enemy fades.</summary>
    const float FadeSeconds = 0.4f;

    /// <summary>
    /// An enemy that appears this far from its stopping point walks at half its usual speed. The closer it appears, the slower it walks, so
    /// that it doesn't strike immediately.
    /// </summary>
    const float HalfSpeedDistance = 1.9f;

    public required EnemyKind Kind;
    public required GyPlayer player;

    /// <summary>Offset from the hero at which this enemy stops and strikes. Each enemy has its own, so that they don't overlap.</summary>
    public required Vector2 StandOffset;

    /// <summary>Called when the enemy is beaten.</summary>
    public required Action<GyEnemy> Died;

    Figure figure = null!;

    /// <summary>The bar above the enemy's head.</summary>
    HealthBar health = null!;

    float secondsUntilStrike;

    /// <summary>Units per second.</summary>
    float walkingSpeed;

    public int currentHealth { get; private set; }
    public bool isDead { get; private set; }

    Vector2 StandPosition => player.Node.Position2D + StandOffset;

    protected override void OnCreate()
    {
        currentHealth = Kind.MaxHealth;
        var distance = Vector2.Distance(Node.Position2D, StandPosition);
        // distance / (distance + HalfSpeedDistance) is nearly 0 at the stopping point, 0.5 at HalfSpeedDistance, and nearly 1 far away.
        walkingSpeed = Kind.MoveSpeed * distance / (distance + HalfSpeedDistance);
        figure = Figures.Make(Node, Kind.Head, Kind.Coat, Kind.Height);
        health = new HealthBar { Size = new(1.3f, 0.22f), Order = Figures.HealthBarOrder };
        Node.AddChild("Health").At(0, Kind.Height + 0.25f).Add(health);

        Burst.ShowAt(Node.Parent!, Node.Position + new Vector3(0, Kind.Height / 4, 0), BurstLook.Puff);
        Node.UniformScale = 0;
        Node.ScaleTo(1, 0.5f).Ease(Ease.OutBack);
    }

    protected override void OnUpdate()
    {
        if (isDead) return;
        figure.Order = Figures.OrderAt(Node);
        var offset = StandPosition - Node.Position2D;
        // The enemy comes from the right, so it has arrived when its stopping point is no longer on its left.
        var isWalking = offset.X < 0;
        if (isWalking)
        {
            figure.Walk(direction: offset.X); // moves only the legs
            Node.Position2D += Vector2.Normalize(offset) * walkingSpeed * Time.Delta;
            return;
        }

        figure.Walk(direction: 0); // stands still
        secondsUntilStrike -= Time.Delta;
        if (secondsUntilStrike > 0) return;
        secondsUntilStrike = Kind.AttackInterval;
        figure.SwingArm();
        After(StrikeDelay, Strike);
    }

    void Strike()
    {
        if (!isDead) player.TakeDamage(Kind.AttackDamage);
    }

    public void TakeDamage(int damage)
    {
        if (isDead) return;
        currentHealth = Math.Max(0, currentHealth - damage);
        health.Fraction = (float)currentHealth / Kind.MaxHealth;
        this.ShowFloatingText($"-{damage}", Theme.Coral);
        figure.Shake(0.08f, 0.25f);
        Sound.Play(Sounds.Hit);
        if (currentHealth == 0) Die();
    }

    void Die()
    {
        isDead = true;
        health.Node.Hide();
        figure.Fall();
        Burst.ShowAt(Node.Parent!, Node.Position + new Vector3(0, Kind.Height / 2, 0), BurstLook.Stars);
        Node.FadeTo(0, FadeSeconds).Delay(FallSeconds - FadeSeconds).Then(Node.Destroy);
        Died(this);
    }
}

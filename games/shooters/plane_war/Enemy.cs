namespace Whale.Shooters.PlaneWar;

/// <summary>A beetle in a bubble. It shoots either once or not at all.</summary>
public class Enemy : Component
{
    /// <summary>Number of hits until the enemy is destroyed.</summary>
    public int health = 1;

    /// <summary>Points for destroying the enemy.</summary>
    public int scoreValue = 1;

    /// <summary>Chance that the enemy shoots, in percent.</summary>
    public int shotChance;

    /// <summary>Shortest time between the enemy's appearance and its shot, in seconds.</summary>
    public float shotTimeMin;

    /// <summary>Longest time between the enemy's appearance and its shot, in seconds.</summary>
    public float shotTimeMax;

    protected GameManager Game { get; private set; } = null!;

    protected override void OnStart()
    {
        Game = Node.GetInParents<GameManager>()!;
        if (Random.Chance(shotChance / 100f)) After(Random.Range(shotTimeMin, shotTimeMax), Shoot);
    }

    /// <summary>Shoots straight down.</summary>
    protected void Shoot() => Templates.EnemyShot.Instantiate(Game.Node, Node.Position);

    /// <summary>Lowers <see cref="health"/>, and destroys the enemy when nothing is left of it.</summary>
    public void GetDamage(int amount)
    {
        // A second shot may hit in the frame in which the enemy is destroyed.
        if (health <= 0) return;
        health -= amount;
        if (health > 0)
        {
            Sound.Play(Sounds.Hit);
            this.PunchScale(1.12f);
            Burst.ShowAt(Node, Node.Position, BurstLook.Sparkle, width: 1.3f);
            return;
        }

        Sound.Play(Sounds.Pop);
        var burstWidth = Node.Get<Picture>()!.Size.X * 2.5f;
        Burst.ShowAt(Game.Node, Node.Position, BurstLook.Bubbles, width: burstWidth);
        if (scoreValue > 1) this.ShowFloatingText($"+{scoreValue}");
        Node.Destroy();
        Game.AddScore(scoreValue);
    }
}

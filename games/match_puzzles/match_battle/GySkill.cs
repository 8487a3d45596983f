namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>A projectile that flies from the hero to the right and hits each enemy in its path at most once.</summary>
public sealed class GySkill : Component
{
    /// <summary>
    /// Additional damage for each linked icon beyond the shortest possible chain. In the names of this class, a match is a single icon.
    /// </summary>
    const int damagePerMatch = 10;

    /// <summary>Units per second.</summary>
    const float speed = 8;

    /// <summary>Seconds after which the projectile disappears.</summary>
    const float lifetime = 3;

    /// <summary>Horizontal distance at which the projectile hits an enemy. The height doesn't matter.</summary>
    const float HitDistance = 0.8f;

    const int NoLimit = int.MaxValue;

    /// <summary>Emoji, damage and maximum number of targets of each attacking skill. Indexed by <see cref="GySkillType"/>.</summary>
    static readonly (string Emoji, int BaseDamage, int MaxTargets)[] Kinds =
    [
        ("tornado", 25, NoLimit), // Hurricane
        ("bomb", 35, 2), // Bomb
        ("rock", 50, 1), // Stone
        ("fire", 40, 1), // Fire
        ("droplet", 40, 1), // Water
    ];

    /// <summary>Enemies that the projectile has already hit.</summary>
    readonly HashSet<GyEnemy> hitEnemies = [];

    int damage, maxTargets;

    /// <param name="field">Parent node of the projectile.</param>
    /// <param name="linkedIcons">Number of icons that the child has linked. It increases the size and the damage.</param>
    public static void Launch(Node field, Vector2 from, GySkillType type, int linkedIcons)
    {
        var (emoji, baseDamage, maxTargets) = Kinds[(int)type];
        var node = field.AddChild("Skill").At(from.X, from.Y);
        var width = 1 + 0.12f * linkedIcons;
        var picture = node.AddPicture(Art.Emoji(emoji), width);
        picture.Order = Figures.SkillOrder;
        var isRolling = type is GySkillType.Bomb or GySkillType.Stone;
        if (isRolling) picture.TurnBy(-360, 0.8f).Ease(Ease.Linear).Repeat();

        var damage = baseDamage + damagePerMatch * (linkedIcons - GyMatchingSystem.MinMatchCount);
        node.Add(new GySkill { damage = damage, maxTargets = maxTargets });
        node.DestroyAfter(lifetime);
    }

    protected override void OnUpdate()
    {
        Node.Position2D += new Vector2(speed * Time.Delta, 0);
        foreach (var enemy in World.FindAll<GyEnemy>())
        {
            if (!CanHit(enemy)) continue;
            hitEnemies.Add(enemy);
            enemy.TakeDamage(damage);
            if (hitEnemies.Count < maxTargets) continue;
            Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Puff);
            Node.Destroy();
            return;
        }
    }

    bool CanHit(GyEnemy enemy)
    {
        if (enemy.isDead || hitEnemies.Contains(enemy)) return false;
        var distance = MathF.Abs(enemy.Node.Position2D.X - Node.Position2D.X);
        return distance <= HitDistance;
    }
}

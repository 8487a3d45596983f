namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>A projectile that flies from the hero to the right and hits each enemy in its path at most once.</summary>
public sealed class GySkill : Component
{
    const int damagePerMatch = 10, Shortest = 3, NoLimit = int.MaxValue;
    const float speed = 8, lifetime = 3, Reach = 0.8f;

    /// <summary>Picture, damage and maximum number of targets of each attacking skill. Indexed by <see cref="GySkillType"/>.</summary>
    static readonly (string Look, int BaseDamage, int MaxTargets)[] Kinds =
        [("tornado", 25, NoLimit), ("bomb", 35, 2), ("rock", 50, 1), ("fire", 40, 1), ("droplet", 40, 1)];

    readonly HashSet<GyEnemy> hit = [];

    int damage, maxTargets;

    public static void Launch(Node field, Vector2 from, GySkillType type, int matchCount)
    {
        var (look, baseDamage, maxTargets) = Kinds[(int)type];
        var picture = field.AddChild("Skill").At(from.X, from.Y).AddPicture(Art.Emoji(look), 1 + 0.12f * matchCount);
        picture.Order = 850;
        if (type is GySkillType.Bomb or GySkillType.Stone) picture.TurnBy(-360, 0.8f).Ease(Ease.Linear).Repeat();
        picture.Node.Add(new GySkill { damage = baseDamage + damagePerMatch * (matchCount - Shortest), maxTargets = maxTargets });
        picture.Node.DestroyAfter(lifetime);
    }

    protected override void OnUpdate()
    {
        Node.Position2D += new Vector2(speed * Time.Delta, 0);
        foreach (var enemy in World.FindAll<GyEnemy>())
        {
            if (enemy.isDead || MathF.Abs(enemy.Node.Position2D.X - Node.Position2D.X) > Reach || !hit.Add(enemy)) continue;
            enemy.TakeDamage(damage);
            if (hit.Count < maxTargets) continue;
            Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Puff);
            Node.Destroy();
            return;
        }
    }
}

namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>A projectile that flies from the hero to the right and hits each enemy in its path at most once.</summary>
public sealed class GySkill : Component
{
    /// <summary>Horizontal distance at which the projectile hits an enemy. The height doesn't matter.</summary>
    const float HitDistance = 0.8f;

    public required SkillKind Kind;
    public required int damage;

    /// <summary>Enemies that the projectile has already hit.</summary>
    readonly HashSet<GyEnemy> hitEnemies = [];

    /// <param name="field">Parent node of the projectile.</param>
    /// <param name="linkedIcons">Number of icons that the child has linked. It increases the size and the damage.</param>
    public static void Launch(Node field, Vector2 from, SkillKind kind, int linkedIcons)
    {
        var node = field.AddChild("Skill").At(from.X, from.Y);
        var width = 1 + 0.12f * linkedIcons;
        var picture = node.AddPicture(Art.Emoji(kind.Emoji), width);
        picture.Order = Figures.SkillOrder;
        if (kind.IsRolling) picture.TurnBy(-360, 0.8f).Ease(Ease.Linear).Repeat();

        var damage = kind.BaseDamage + kind.DamagePerMatch * SkillKind.ExtraIcons(linkedIcons);
        node.Add(new GySkill { Kind = kind, damage = damage });
        node.DestroyAfter(kind.Lifetime);
    }

    protected override void OnUpdate()
    {
        Node.Position2D += new Vector2(Kind.Speed * Time.Delta, 0);
        foreach (var enemy in World.FindAll<GyEnemy>())
        {
            if (!CanHit(enemy)) continue;
            hitEnemies.Add(enemy);
            enemy.TakeDamage(damage);
            if (hitEnemies.Count < Kind.MaxTargets) continue;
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

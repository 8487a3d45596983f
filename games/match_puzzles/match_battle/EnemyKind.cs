namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>Look and strength of a kind of enemy.</summary>
/// <param name="Height">In world units.</param>
/// <param name="MoveSpeed">Units per second.</param>
public sealed record EnemyKind(string Head, Color Coat, float Height, int MaxHealth, float MoveSpeed, int AttackDamage, int ScoreReward)
{
    /// <summary>Indexed by <see cref="GyEnemyType"/>.</summary>
    public static readonly IReadOnlyList<EnemyKind> All =
    [
        new("jack-o-lantern", Theme.Amber, 2.5f, 20, 0.45f, 3, 100),
        new("alien", Theme.Teal, 2.3f, 15, 0.7f, 1, 120),
        new("robot", Theme.Purple, 2.9f, 30, 0.25f, 1, 200),
        new("goblin", Theme.Green, 2.7f, 35, 0.32f, 1, 300),
        new("ogre", Theme.Red, 3.7f, 60, 0.22f, 3, 500),
    ];

    /// <summary>Returns a stronger version of this enemy. Its health, damage and reward are multiplied by the difficulty.</summary>
    public EnemyKind Times(float difficulty)
    {
        return this with { MaxHealth = Grown(MaxHealth), AttackDamage = Grown(AttackDamage), ScoreReward = Grown(ScoreReward) };

        int Grown(int value) => (int)MathF.Round(value * difficulty);
    }
}

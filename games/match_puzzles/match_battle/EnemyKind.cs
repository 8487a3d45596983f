namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>Look and strength of a kind of enemy.</summary>
/// <param name="Head">Name of the emoji that is the enemy's head.</param>
/// <param name="Coat">Colour of the enemy's clothes.</param>
/// <param name="Height">In world units.</param>
/// <param name="MoveSpeed">Units per second.</param>
public sealed record EnemyKind(string Head, Color Coat, float Height, int MaxHealth, float MoveSpeed, int AttackDamage, int ScoreReward)
{
    /// <summary>Indexed by <see cref="GyEnemyType"/>.</summary>
    public static readonly IReadOnlyList<EnemyKind> All =
    [
        new("jack-o-lantern", Theme.Amber, Height: 2.5f, MaxHealth: 20, MoveSpeed: 0.45f, AttackDamage: 3, ScoreReward: 100),
        new("alien", Theme.Teal, Height: 2.3f, MaxHealth: 15, MoveSpeed: 0.7f, AttackDamage: 1, ScoreReward: 120),
        new("robot", Theme.Purple, Height: 2.9f, MaxHealth: 30, MoveSpeed: 0.25f, AttackDamage: 1, ScoreReward: 200),
        new("goblin", Theme.Green, Height: 2.7f, MaxHealth: 35, MoveSpeed: 0.32f, AttackDamage: 1, ScoreReward: 300),
        new("ogre", Theme.Red, Height: 3.7f, MaxHealth: 60, MoveSpeed: 0.22f, AttackDamage: 3, ScoreReward: 500),
    ];

    /// <summary>Seconds between two strikes.</summary>
    public float AttackInterval { get; init; } = 2;

    /// <summary>Returns a stronger version of this enemy. Its health, damage and reward are multiplied by the difficulty.</summary>
    public EnemyKind StrengthenedBy(float difficulty)
    {
        return this with
        {
            MaxHealth = Multiplied(MaxHealth),
            AttackDamage = Multiplied(AttackDamage),
            ScoreReward = Multiplied(ScoreReward),
        };

        int Multiplied(int value) => (int)MathF.Round(value * difficulty);
    }
}

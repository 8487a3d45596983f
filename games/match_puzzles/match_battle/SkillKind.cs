namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>Look and strength of a skill that attacks enemies.</summary>
/// <param name="Emoji">Name of the emoji that flies at the enemies.</param>
/// <param name="BaseDamage">Damage of a chain of three icons.</param>
/// <param name="MaxTargets">The projectile disappears when it has hit this many enemies.</param>
public sealed record SkillKind(string Emoji, int BaseDamage, int MaxTargets)
{
    /// <summary>A chain of this many icons has the base strength.</summary>
    const int BaseMatchCount = 3;

    const int NoLimit = int.MaxValue;

    /// <summary>Indexed by <see cref="GySkillType"/>, which begins with the attacking skills.</summary>
    public static readonly IReadOnlyList<SkillKind> All =
    [
        new("tornado", 25, NoLimit), // Hurricane
        new("bomb", 35, 2) { IsRolling = true }, // Bomb
        new("rock", 50, 1) { IsRolling = true }, // Stone
        new("fire", 40, 1), // Fire
        new("droplet", 40, 1), // Water
    ];

    /// <summary>Additional damage for each icon after the third.</summary>
    public int DamagePerMatch { get; init; } = 10;

    /// <summary>Units per second.</summary>
    public float Speed { get; init; } = 8;

    /// <summary>Seconds after which the projectile disappears.</summary>
    public float Lifetime { get; init; } = 3;

    public bool IsRolling { get; init; }

    /// <summary>Returns the number of icons after the third. Each of them makes a skill stronger.</summary>
    public static int ExtraIcons(int linkedIcons) => Math.Max(0, linkedIcons - BaseMatchCount);
}

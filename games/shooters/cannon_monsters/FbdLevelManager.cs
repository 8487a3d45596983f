namespace Whale.Shooters.CannonMonsters;

/// <summary>
/// Creates the monsters of each level. Each level has one more monster than the previous one, and the monsters get faster from level to
/// level.
/// </summary>
public sealed class FbdLevelManager : Component
{
    /// <summary>Vertical position at which monsters appear.</summary>
    const float spawnHeight = 1.8f;

    /// <summary>Monsters appear at most this far to the left or right of the middle, so that the cannon can hit them.</summary>
    const float MaxSpawnX = 6;

    public List<FbdMonsterController> activeMonsters { get; } = [];

    /// <summary>Creates the monsters of a level. In the first levels, each level introduces another kind.</summary>
    public void GenerateMonsters(int level)
    {
        var monsterCount = level + 3;
        var kindCount = Math.Min(level, FbdMonsterController.Kinds.Length);
        var kinds = FbdMonsterController.Kinds[..kindCount];
        var speedMultiplier = 1 + 0.1f * level;
        for (var i = 0; i < monsterCount; i++)
        {
            // Each monster appears near the middle of its own part of the screen's width, so that monsters don't overlap.
            var widthFraction = (i + Random.Range(0.4f, 0.6f)) / monsterCount;
            var x = MaxSpawnX * (widthFraction * 2 - 1);
            var monster = Random.Pick(kinds).Instantiate(Node, new(x, spawnHeight, 0)).Get<FbdMonsterController>()!;
            var initialDirection = Random.Pick([-1, 1]);
            monster.Initialize(initialDirection, speedMultiplier, RandomPattern(level));
            activeMonsters.Add(monster);
        }
        Node.Get<FbdGameManager>()!.UpdateMonstersRemaining(activeMonsters.Count);
    }

    /// <summary>Returns one of the patterns that are possible in a level.</summary>
    MovementPattern RandomPattern(int level) => level switch
    {
        <= 3 => MovementPattern.Simple,
        <= 7 => MovementPattern.Zigzag,
        <= 10 => Random.Pick([MovementPattern.Simple, MovementPattern.Zigzag, MovementPattern.Circular]),
        _ => Random.Pick(Enum.GetValues<MovementPattern>()),
    };

    public void MonsterDestroyed(FbdMonsterController monster)
    {
        var wasActive = activeMonsters.Remove(monster);
        if (wasActive) Node.Get<FbdGameManager>()!.UpdateMonstersRemaining(activeMonsters.Count);
    }
}

namespace Whale.Shooters.CannonMonsters;

/// <summary>
/// Creates the monsters of each level. Each level has one more monster than the previous one. In the first levels, the monsters also get
/// faster from level to level.
/// </summary>
public sealed class FbdLevelManager : Component
{
    const float spawnHeight = 1.8f;

    /// <summary>Monsters appear at most this far to the left or right of the middle, so that the cannon can hit them.</summary>
    const float spawnX = 6;

    /// <summary>Monsters stop getting faster after this level, so that the cannon can still hit them.</summary>
    const int quickestLevel = 8;

    public List<FbdMonsterController> activeMonsters { get; } = [];

    /// <summary>Creates the monsters of a level. In the first levels, each level introduces another kind.</summary>
    public void GenerateMonsters(int level)
    {
        var count = level + 3;
        for (var i = 0; i < count; i++)
        {
            var x = spawnX * ((i + Random.Range(0.4f, 0.6f)) / count * 2 - 1); // spreads the monsters over the width of the screen
            var kinds = FbdMonsterController.Kinds[..Math.Min(level, FbdMonsterController.Kinds.Length)];
            var monster = Random.Pick(kinds).Instantiate(Node, new(x, spawnHeight, 0));
            monster.Get<FbdMonsterController>()!.Initialize(Random.Pick([-1, 1]), speedMultiplier: 1 + 0.1f * Math.Min(level, quickestLevel), PatternOf(level));
            activeMonsters.Add(monster.Get<FbdMonsterController>()!);
        }
        Node.Get<FbdGameManager>()!.UpdateMonstersRemaining(activeMonsters.Count);
    }

    MovementPattern PatternOf(int level) => level switch
    {
        <= 3 => MovementPattern.Simple,
        <= 7 => MovementPattern.Zigzag,
        <= 10 => (MovementPattern)Random.Range(0, 3),
        _ => (MovementPattern)Random.Range(0, 4),
    };

    public void MonsterDestroyed(FbdMonsterController monster)
    {
        if (activeMonsters.Remove(monster)) Node.Get<FbdGameManager>()!.UpdateMonstersRemaining(activeMonsters.Count);
    }
}

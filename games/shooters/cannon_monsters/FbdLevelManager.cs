namespace Whale.Shooters.CannonMonsters;

/// <summary>Creates the monsters of each level. Each level has one monster more, and the first levels also get faster.</summary>
public sealed class FbdLevelManager : Component
{
    /// <summary>Height at which monsters appear, and their largest distance from the middle. The cannon can hit them there.</summary>
    const float spawnHeight = 1.8f, spawnX = 6;

    /// <summary>
    /// Monsters stop getting faster after this level. Otherwise a monster could move as fast as the cannon and never be hit.
    /// </summary>
    const int quickestLevel = 8;

    public List<FbdMonsterController> activeMonsters { get; } = [];

    /// <summary>Creates the monsters of a level. Each of the first levels introduces another kind.</summary>
    public void GenerateMonsters(int level)
    {
        var count = level + 3;
        for (var i = 0; i < count; i++)
        {
            var x = spawnX * ((i + Random.Range(0.4f, 0.6f)) / count * 2 - 1); // each monster has its own section of the line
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

namespace Whale.Shooters.CannonMonsters;

/// <summary>Places the monsters of a level: one more each time, and at first quicker.</summary>
public sealed class FbdLevelManager : Component
{
    /// <summary>Monsters begin on a line, so high and so far to either side that the cannon reaches them.</summary>
    const float spawnHeight = 1.8f, spawnX = 6;

    /// <summary>Soon after it a monster would keep pace with the cannon, and be always where that doesn't point.</summary>
    const int quickestLevel = 8;

    public List<FbdMonsterController> activeMonsters { get; } = [];

    /// <summary>Each of the first levels brings another kind.</summary>
    public void GenerateMonsters(int level)
    {
        var count = level + 3;
        for (var i = 0; i < count; i++)
        {
            var x = spawnX * ((i + Random.Range(0.4f, 0.6f)) / count * 2 - 1); // in a part of the line of its own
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

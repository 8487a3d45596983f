namespace Whale.Shooters.CannonMonsters;

/// <summary>Places the monsters of a level: one more each time, and at first quicker.</summary>
public sealed class FbdLevelManager : Component
{
    /// <summary>Monsters begin somewhere in it.</summary>
    static readonly Rect spawnArea = Rect.Around(new(0, 1.8f), new(13.6f, 2));

    /// <summary>Soon after it a monster would keep pace with the cannon, and be always where that doesn't point.</summary>
    const int quickestLevel = 10;

    public List<FbdMonsterController> activeMonsters { get; } = [];

    /// <summary>Each of the first levels brings another kind.</summary>
    public void GenerateMonsters(int level)
    {
        const int more = 3;
        foreach (var place in Random.Scatter(level + more, spawnArea, gap: 2))
        {
            var monster = Random.Pick(FbdMonsterController.Kinds[..Math.Min(level, FbdMonsterController.Kinds.Length)]).Make(Node, new(place, 0));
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

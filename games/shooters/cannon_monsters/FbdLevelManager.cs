namespace Whale.Shooters.CannonMonsters;

/// <summary>
/// Creates the monsters of each level. Each level has one more monster than the previous one, and the monsters get faster from level to
/// level.
/// </summary>
public sealed class FbdLevelManager : Component
{
    /// <summary>Monsters appear at most this far to the left or right of the middle, so that the cannon can hit them.</summary>
    const float MaxSpawnX = 6;

    /// <summary>
    /// Vertical position at which monsters appear. From there, some of them fly up and down by <see cref="verticalMovementDistance"/> or
    /// <see cref="circleRadius"/>.
    /// </summary>
    public float spawnHeight = 1.8f;

    // Horizontal positions at which monsters turn back. Beyond 8, they would leave the screen.
    public float minX = -7.8f;
    public float maxX = 7.8f;

    /// <summary>Largest vertical distance between a monster on a zigzag path and the middle of this path, in units.</summary>
    public float verticalMovementDistance = 1;

    /// <summary>Vertical speed on a zigzag path, in units per second. It is the same for all kinds of monsters.</summary>
    public float verticalMovementSpeed = 1;

    /// <summary>Radius of a circular path, in units.</summary>
    public float circleRadius = 1;

    /// <summary>Angular speed on a circular path, in radians per second.</summary>
    public float circleSpeed = 0.5f;

    // Shortest and longest time for which a monster that flies at random keeps its direction, in seconds.
    public float minChangeTime = 1;
    public float maxChangeTime = 3;

    /// <summary>
    /// The kinds of monsters, in the order in which levels introduce them. <see cref="FbdMonsterController.Kind"/> creates others.
    /// </summary>
    public Template[] monsterPrefabs = FbdMonsterController.Kinds;

    public List<FbdMonsterController> activeMonsters { get; } = [];

    /// <summary>Creates the monsters of a level. In the first levels, each level introduces another kind.</summary>
    public void GenerateMonsters(int level)
    {
        var monsterCount = level + 3;
        var kindCount = Math.Min(level, monsterPrefabs.Length);
        var kinds = monsterPrefabs[..kindCount];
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

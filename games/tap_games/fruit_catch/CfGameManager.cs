using Whale.TapGames.Catching;

namespace Whale.TapGames.FruitCatch;

/// <summary>Drops fruit, and now and then a bomb.</summary>
public sealed class CfGameManager : CatchGame
{
    // Shortest and longest time until the next object falls, in seconds.
    public float minSpawnInterval = 0.5f;
    public float maxSpawnInterval = 2;

    /// <summary>While this many objects are in the air, no other one falls.</summary>
    public int maxActiveFruits = 20;

    // Speed of the slowest and of the fastest objects, in units per second.
    public float minFallSpeed = 2;
    public float maxFallSpeed = 5;

    /// <summary>Probability that a bomb falls instead of a fruit.</summary>
    public float bombSpawnChance = 0.2f;

    /// <summary>Greatest distance from the middle at which fruit appears. The monster can't catch it beyond 5.8.</summary>
    public float maxSpawnDistance = Catcher.MaxX + 0.8f;

    public Template[] fruits = [];
    public Template bomb;

    protected override bool ResumesWithBackKey => true;

    protected override float DropInterval => Random.Range(minSpawnInterval, maxSpawnInterval);
    protected override int MaxInAir => maxActiveFruits;

    protected override string FormatScore(int score) => $"分数: {score}";

    protected override void Drop()
    {
        var template = Random.Chance(bombSpawnChance) ? bomb : Random.Pick(fruits);
        var node = template.Instantiate(Node, RandomDropPosition(maxSpawnDistance));
        var item = node.Get<CfFruit>()!; // A bomb has this component, too.
        item.catcher = catcher.Node;
        item.fallSpeed = Random.Range(minFallSpeed, maxFallSpeed);
    }

    protected override void Catch(Node node)
    {
        if (node.Get<CfFruit>() is not { } item) return;
        if (item.isBomb) PlayerEatBomb();
        else PlayerEatFruit(item);
        node.Destroy();
    }

    void PlayerEatFruit(CfFruit fruit)
    {
        AddPoints(fruit.scoreValue, catcher.Node);
        catcher.Show(face: Props.Eating);
        Sound.Play(Sounds.Eat);
    }

    /// <summary>Covers the monster's face with soot after it has eaten a bomb. The child loses no points.</summary>
    void PlayerEatBomb()
    {
        catcher.Show(face: Props.Sooty);
        Burst.ShowAt(World.SceneRoot, catcher.Node.Position, BurstLook.Puff, Theme.Ink, width: 5).Order = 2;
        Sound.Play(Sounds.Explosion, volume: 0.6f);
        ShakeScreen();
    }
}

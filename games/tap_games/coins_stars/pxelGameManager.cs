using Whale.TapGames.Catching;

namespace Whale.TapGames.CoinsStars;

/// <summary>Drops coins and stars, which a treasure chest catches. Over time, more of them fall at once.</summary>
public sealed class pxelGameManager : CatchGame
{
    static readonly pxelFallStyle[] FallStyles = Enum.GetValues<pxelFallStyle>();

    /// <summary>Greatest distance from the middle at which coins and stars appear. The chest can't catch them beyond 5.8.</summary>
    public float pxelSpawnXRange = 5;

    // Shortest and longest time until the next object falls, in seconds.
    public float pxelMinSpawnInterval = 0.6f;
    public float pxelMaxSpawnInterval = 1.4f;

    /// <summary>Maximum number of objects in the air at once when the round begins.</summary>
    public int pxelInitialMaxConcurrent = 1;

    /// <summary>Maximum number of objects in the air at once, after it has grown.</summary>
    public int pxelTargetMaxConcurrent = 5;

    /// <summary>Seconds until one more object can be in the air.</summary>
    public float pxelConcurrentIncreaseInterval = 8;

    /// <summary>Probability that a star falls instead of a coin.</summary>
    public float pxelStarProbability = 0.35f;

    /// <summary>Text in front of the score.</summary>
    public string pxelScorePrefix = "分数：";

    public Template coin, star;

    protected override float DropInterval => Random.Range(pxelMinSpawnInterval, pxelMaxSpawnInterval);

    protected override int MaxInAir
    {
        get
        {
            var increases = (int)(RoundSeconds / pxelConcurrentIncreaseInterval);
            return Math.Min(pxelTargetMaxConcurrent, pxelInitialMaxConcurrent + increases);
        }
    }

    protected override string FormatScore(int score) => $"{pxelScorePrefix}{score:000}";

    protected override void Drop()
    {
        var template = Random.Chance(pxelStarProbability) ? star : coin;
        var item = template.Instantiate(Node, RandomDropPosition(pxelSpawnXRange));
        item.Get<pxelFallingItem>()!.fallStyle = Random.Pick(FallStyles);
    }

    protected override void Catch(Node node)
    {
        if (node.Get<pxelFallingItem>() is not { } item) return;
        AddPoints(item.ScoreValue, node);
        catcher.Show(face: Props.HappyChest);
        Burst.ShowAt(World.SceneRoot, node.Position, BurstLook.Stars, width: 5).Order = 3;
        Sound.Play(item.ItemType == pxelItemType.Coin ? Sounds.Coin : Sounds.Gift);
        node.Destroy();
    }
}

using Whale.TapGames.Catching;

namespace Whale.TapGames.CoinsStars;

/// <summary>Drops coins and stars, which a treasure chest catches. Over time, more of them fall at once.</summary>
public sealed class pxelGameManager : CatchGame
{
    /// <summary>Greatest distance from the middle at which coins and stars appear.</summary>
    const float pxelSpawnXRange = 5;

    /// <summary>Maximum number of objects in the air at once.</summary>
    const int pxelTargetMaxConcurrent = 5;

    /// <summary>At first, only one object can be in the air. Each time this many seconds have passed, one more is allowed.</summary>
    const float pxelConcurrentIncreaseInterval = 8;

    const float pxelStarProbability = 0.35f;

    static readonly pxelFallStyle[] FallStyles = Enum.GetValues<pxelFallStyle>();

    public Template coin, star;

    protected override float DropInterval => Random.Range(0.6f, 1.4f);

    protected override int MaxInAir
    {
        get
        {
            var increases = (int)(RoundSeconds / pxelConcurrentIncreaseInterval);
            return Math.Min(pxelTargetMaxConcurrent, 1 + increases);
        }
    }

    protected override string FormatScore(int score) => $"分数：{score:000}";

    protected override void Drop()
    {
        var template = Random.Chance(pxelStarProbability) ? star : coin;
        var item = template.Instantiate(Node, RandomDropPosition(pxelSpawnXRange));
        item.Get<pxelFallingItem>()!.fallStyle = Random.Pick(FallStyles);
    }

    protected override void Catch(Node node)
    {
        if (node.Get<pxelFallingItem>() is not { } item) return;
        AddPoints(pxelFallingItem.ScoreValue, node);
        catcher.Show(face: Props.HappyChest);
        Burst.ShowAt(World.SceneRoot, node.Position, BurstLook.Stars, width: 5).Order = 3;
        Sound.Play(item.ItemType == pxelItemType.Coin ? Sounds.Coin : Sounds.Gift);
        node.Destroy();
    }
}

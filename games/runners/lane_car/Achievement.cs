namespace Whale.Runners.LaneCar;

/// <summary>A message that praises the child for a distance or a number of coins.</summary>
/// <param name="type">What is counted: <see cref="Distance"/> or <see cref="Coin"/>.</param>
/// <param name="threshold">Distance in metres, or number of coins.</param>
public sealed record Achievement(string type, int threshold, string message)
{
    public const string Distance = "distance";
    public const string Coin = "coin";

    public static readonly IReadOnlyList<Achievement> All =
    [
        // The first two distances have the same title.
        new(Distance, 100, "成就解锁：初级司机   行驶100米"),
        new(Distance, 300, "成就解锁：初级司机   行驶300米"),
        new(Distance, 500, "成就解锁：中级司机   行驶500米"),
        new(Distance, 800, "成就解锁：熟练司机   行驶800米"),
        new(Distance, 1000, "成就解锁：专业司机   行驶1000米"),
        new(Distance, 2000, "成就解锁：专家司机   行驶2000米"),
        new(Distance, 5000, "成就解锁：中级车神   行驶5000米"),
        new(Distance, 10000, "成就解锁：秋名山车神   行驶10000米"),
        new(Coin, 10, "成就解锁：小钱袋   收集10个金币"),
        new(Coin, 30, "成就解锁：铜板收藏家   收集30个金币"),
        new(Coin, 50, "成就解锁：金猪储蓄家   收集50个金币"),
        new(Coin, 80, "成就解锁：小小银行家   收集80个金币"),
        new(Coin, 100, "成就解锁：黄金宫殿主   收集100个金币"),
        new(Coin, 200, "成就解锁：金币魔法使   收集200个金币"),
        new(Coin, 500, "成就解锁：财富小神仙   收集500个金币"),
    ];

    public bool IsReached(float distance, int coins)
    {
        var result = type == Coin ? coins : distance;
        return result >= threshold;
    }
}

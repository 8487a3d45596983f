namespace Whale.TapGames.TowerStacking;

/// <summary>Praise for a tower with many floors. Each child earns it once.</summary>
/// <param name="requiredLevel">Number of floors.</param>
public sealed record Achievement(string title, string description, int requiredLevel)
{
    public static readonly IReadOnlyList<Achievement> All =
    [
        new("新手建筑师", "完成第一层建筑", 1),
        new("建筑学徒", "建造5层楼而不倒塌", 5),
        new("高楼建筑师", "建造10层楼而不倒塌", 10),
        new("摩天大楼专家", "建造20层楼而不倒塌", 20),
        new("建筑大师", "建造50层楼而不倒塌", 50),
    ];
}

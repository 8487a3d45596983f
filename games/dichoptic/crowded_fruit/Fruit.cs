namespace Whale.Dichoptic.CrowdedFruit;

static class Fruit
{
    /// <summary>The picture of each kind. Early levels have only the first kinds. Later ones add kinds that look similar.</summary>
    public static readonly Art[] Kinds =
        [.. new[] { "red-apple", "banana", "grapes", "pear", "tangerine", "strawberry", "lemon", "peach" }.Select(Art.Icon)];
}

namespace Whale.Dichoptic.CrowdedFruit;

static class Fruit
{
    /// <summary>All kinds of fruit. Early levels use only the first ones. Later levels add fruit that looks similar.</summary>
    public static readonly Art[] Kinds =
        [.. new[] { "red-apple", "banana", "grapes", "pear", "tangerine", "strawberry", "lemon", "peach" }.Select(Art.Emoji)];
}

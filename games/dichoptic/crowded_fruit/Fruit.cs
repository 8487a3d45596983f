namespace Whale.Dichoptic.CrowdedFruit;

static class Fruit
{
    static readonly string[] EmojiNames = ["red-apple", "banana", "grapes", "pear", "tangerine", "strawberry", "lemon", "peach"];

    /// <summary>All kinds of fruit. Early levels use only the first ones. Later levels add fruit that looks similar.</summary>
    public static readonly Art[] Kinds = [.. EmojiNames.Select(Art.Emoji)];
}

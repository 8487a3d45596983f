namespace Whale.Dichoptic.CrowdedFruit;

static class Fruit
{
    /// <summary>How each kind looks. The first levels have the first ones; later ones look much like one of these.</summary>
    public static readonly Art[] Kinds =
        [.. new[] { "red-apple", "banana", "grapes", "pear", "tangerine", "strawberry", "lemon", "peach" }.Select(Art.Icon)];
}

namespace Whale.Characters;

/// <summary>A character that a child can play with, such as an animal or a car.</summary>
/// <param name="Name">Unique among all characters.</param>
/// <param name="Price">Price in coins, or 0 if the character is free.</param>
/// <param name="Look">Template of about two units in width and height. It stands at height 0 and faces forward.</param>
public sealed record Character(string Name, int Price, Template Look)
{
    public bool IsFree => Price == 0;

    /// <summary>Settings key that stores whether the character was bought.</summary>
    public string Key => Name.ToUpperInvariant();
}

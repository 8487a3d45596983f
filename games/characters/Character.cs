namespace Whale.Characters;

/// <summary>Somebody, or something, with whom a game can be played.</summary>
/// <param name="Name">Differs from those of all others.</param>
/// <param name="Price">In coins; 0 is free.</param>
/// <param name="Look">What is seen of it: about two units wide and high, on the ground at height 0, with its face to the front.</param>
public sealed record Character(string Name, int Price, Template Look)
{
    public bool IsFree => Price == 0;

    /// <summary>Under which the settings keep whether it was bought.</summary>
    public string Key => Name.ToUpperInvariant();
}

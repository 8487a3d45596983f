namespace Whale.Characters;

/// <summary>The figures of a game: which the child has, and which one plays.</summary>
public sealed class CharacterManager : Single<CharacterManager>
{
    const string CURRENT_CHARACTER_KEY = "ORMKIT_CURRENT_CHARACTER";

    public IReadOnlyList<Character> characters = [];

    /// <summary>The games share this number, and some have fewer figures than others.</summary>
    public int CurrentCharacterIndex => Math.Clamp(Settings.GetInt(CURRENT_CHARACTER_KEY), 0, characters.Count - 1);

    public Character Current => characters[CurrentCharacterIndex];

    /// <summary>Tells which one plays from now on.</summary>
    public Signal<Character> Selected { get; } = new();

    public void Select(int index)
    {
        Settings.Set(CURRENT_CHARACTER_KEY, index);
        Settings.Save();
        Selected.Raise(Current);
    }

    public bool IsUnlocked(Character character) => character.IsFree || Settings.GetInt(character.Key) == 1;

    /// <summary>Buys it, if it has to be bought and the coins are enough. Returns whether it can be played with now.</summary>
    public bool Unlock(Character character)
    {
        if (IsUnlocked(character)) return true;
        var purse = CoinManager.Instance!;
        if (purse.Coins < character.Price) return false;
        Settings.Set(character.Key, 1);
        purse.RemoveCoins(character.Price);
        return true;
    }
}

namespace Whale.Characters;

/// <summary>The figures of a game: which the child has, and which one plays.</summary>
public sealed class CharacterManager : Singleton<CharacterManager>
{
    const string CURRENT_CHARACTER_KEY = "ORMKIT_CURRENT_CHARACTER";

    public IReadOnlyList<Character> characters = [];

    /// <summary>Nobody plays with what isn't bought. The first one is free.</summary>
    public int CurrentCharacterIndex
    {
        get
        {
            var index = Math.Clamp(Settings.GetInt(CurrentKey), 0, characters.Count - 1);
            return IsUnlocked(characters[index]) ? index : 0;
        }
    }

    public Character Current => characters[CurrentCharacterIndex];

    /// <summary>Tells which one plays from now on.</summary>
    public Signal<Character> Selected { get; } = new();

    /// <summary>All games with animals go on with the same one. What others have to choose from is counted by itself.</summary>
    string CurrentKey => characters == Animals.All ? CURRENT_CHARACTER_KEY : "CURRENT_CHARACTER";

    public void Select(int index)
    {
        Settings.Set(CurrentKey, index);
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

namespace Whale.Characters;

/// <summary>Stores which characters the child has bought and which one they play with.</summary>
public sealed class CharacterManager : Singleton<CharacterManager>
{
    /// <summary>Settings key of the chosen animal, which all games with animals share.</summary>
    const string CURRENT_CHARACTER_KEY = "ORMKIT_CURRENT_CHARACTER";

    /// <summary>Settings key of the chosen character in a game with characters of its own, such as cars.</summary>
    const string CharacterOfThisGameKey = "CURRENT_CHARACTER";

    public IReadOnlyList<Character> characters = [];

    /// <summary>Index of the chosen character, or 0 if that character isn't bought. The first character is always free.</summary>
    public int CurrentCharacterIndex
    {
        get
        {
            var index = Math.Clamp(Settings.GetInt(CurrentKey), 0, characters.Count - 1);
            return IsUnlocked(characters[index]) ? index : 0;
        }
    }

    public Character Current => characters[CurrentCharacterIndex];

    /// <summary>Raised when the child has picked a character.</summary>
    public Signal<Character> Selected { get; } = new();

    /// <summary>
    /// Settings key of the chosen character. Each game has its own settings, except for the keys that <c>app/GameSettings.cs</c> lists as
    /// shared. One of them is the key for animals, so all games with animals share one choice.
    /// </summary>
    string CurrentKey
    {
        get
        {
            var hasAnimals = characters == Animals.All;
            return hasAnimals ? CURRENT_CHARACTER_KEY : CharacterOfThisGameKey;
        }
    }

    public void Select(int index)
    {
        Settings.Set(CurrentKey, index);
        Settings.Save();
        Selected.Raise(Current);
    }

    public bool IsUnlocked(Character character) => character.IsFree || Settings.GetInt(character.Key) == 1;

    /// <summary>Buys the character if necessary. Returns false if the child has too few coins.</summary>
    public bool Unlock(Character character)
    {
        if (IsUnlocked(character)) return true;
        var coinManager = CoinManager.Instance!;
        if (coinManager.Coins < character.Price) return false;
        Settings.Set(character.Key, 1);
        coinManager.RemoveCoins(character.Price); // also saves the settings
        return true;
    }
}

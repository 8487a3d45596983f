using System.Globalization;

namespace Whale.Engine.Storage;

/// <summary>
/// Small values that are saved permanently. Keys are case-sensitive. Any value can be read as a number, whatever type it was written as.
/// The app has one store for all settings, and each game has its own part of it for each player.
/// </summary>
public sealed class Settings
{
    /// <summary>Prefix of the settings that were saved while nobody was signed in. The player's number is then 0.</summary>
    const string AnonymousPrefix = "0/";

    readonly ISettingsFile file;

    // The settings of all games use the same two dictionaries as those of the app, so that saving one saves them all.
    readonly Dictionary<string, string> values;

    /// <summary>Values that were changed since the last save. The value null stands for a deleted key.</summary>
    readonly Dictionary<string, string?> changes;

    /// <summary>Converts a key that the caller uses to one of the whole store, such as "Level" to "3/Snake/Level".</summary>
    readonly Func<string, string> toFullKey;

    public Settings(ISettingsFile file)
    {
        this.file = file;
        values = file.ReadAndCompact();
        changes = [];
        toFullKey = key => key;
    }

    Settings(Settings appSettings, Func<string, string> toFullKey)
    {
        file = appSettings.file;
        values = appSettings.values;
        changes = appSettings.changes;
        this.toFullKey = toFullKey;
    }

    /// <summary>Keys whose values are shared by all games of a player.</summary>
    public IReadOnlySet<string> SharedKeys { get; init; } = new HashSet<string>();

    /// <summary>Returns a player's settings for one game. <see cref="Save"/> always saves the settings of all games and players.</summary>
    public Settings ForGame(int player, string game)
    {
        return new(this, ToFullKey);

        string ToFullKey(string key) => SharedKeys.Contains(key) ? $"{player}/{key}" : $"{player}/{game}/{key}";
    }

    /// <summary>
    /// Gives a player the settings that were saved while nobody was signed in. The player's own settings aren't overwritten. Call this on
    /// the app's settings, not on those of a game.
    /// </summary>
    internal void MoveSettingsFromBeforeSignIn(int toPlayer)
    {
        foreach (var anonymousKey in KeysWithPrefix(AnonymousPrefix))
        {
            var playerKey = $"{toPlayer}/{anonymousKey[AnonymousPrefix.Length..]}";
            if (!Has(playerKey)) Set(playerKey, values[anonymousKey]);
            Delete(anonymousKey);
        }
    }

    // ---- Reading ----

    public bool Has(string key) => values.ContainsKey(toFullKey(key));

    public string GetText(string key, string fallback = "") => values.GetValueOrDefault(toFullKey(key), fallback);

    public float GetFloat(string key, float fallback = 0) =>
        float.TryParse(GetText(key), CultureInfo.InvariantCulture, out var number) ? number : fallback;

    /// <summary>Returns a whole number. If the value was saved with decimal places, they are cut off.</summary>
    public int GetInt(string key, int fallback = 0)
    {
        var text = GetText(key);
        if (int.TryParse(text, CultureInfo.InvariantCulture, out var wholeNumber)) return wholeNumber;
        var isNumber = double.TryParse(text, CultureInfo.InvariantCulture, out var number);
        return isNumber && Math.Abs(number) < int.MaxValue ? (int)number : fallback;
    }

    public string[] KeysWithPrefix(string prefix)
    {
        var fullPrefix = toFullKey(prefix);
        var fullKeys = values.Keys.Where(key => key.StartsWith(fullPrefix, StringComparison.Ordinal));
        // Removes what toFullKey has added, so that the caller can use the keys.
        var addedLength = fullPrefix.Length - prefix.Length;
        return [.. fullKeys.Select(key => key[addedLength..])];
    }

    // ---- Writing ----

    public void Set(string key, string value)
    {
        var fullKey = toFullKey(key);
        if (values.GetValueOrDefault(fullKey) == value) return;
        values[fullKey] = value;
        changes[fullKey] = value;
    }

    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));
    public void Set(string key, float value) => Set(key, value.ToString("R", CultureInfo.InvariantCulture));

    /// <summary>Saves the value if it is higher than the stored one. Returns whether it was.</summary>
    public bool SetIfHigher(string key, float value)
    {
        if (value <= GetFloat(key)) return false;
        Set(key, value);
        Save();
        return true;
    }

    public void Delete(string key)
    {
        var fullKey = toFullKey(key);
        if (values.Remove(fullKey)) changes[fullKey] = null;
    }

    /// <summary>
    /// Saves all changes, together or not at all. This is cheap, so call it after everything that a player wouldn't want to lose. The app
    /// also saves when a scene ends, when the window loses the focus or is minimised, and when the app ends. Returns false if the changes
    /// couldn't be written. The next save then tries again.
    /// </summary>
    public bool Save()
    {
        if (file.IsMissing)
        {
            // Another program may have deleted the file, so the new one needs all settings again.
            foreach (var (key, value) in values) changes[key] = value;
        }
        if (changes.Count == 0) return true;
        if (!file.Write(changes)) return false;
        changes.Clear();
        return true;
    }
}

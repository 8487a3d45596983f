using System.Globalization;

namespace Whale.Engine.Storage;

/// <summary>
/// Small values that are saved permanently. Keys are case-sensitive. Any value can be read as a number, whatever type it was written as.
/// The app has one store for all settings, and each game has its own part of it for each player.
/// </summary>
public sealed class Settings
{
    readonly ISettingsFile file;
    readonly Dictionary<string, string> values;
    readonly Dictionary<string, string?> changes;
    readonly Func<string, string> fullKey;

    public Settings(ISettingsFile file) => (this.file, values, changes, fullKey) = (file, file.ReadAndCompact(), [], key => key);

    Settings(Settings all, Func<string, string> fullKey) => (file, values, changes, this.fullKey) = (all.file, all.values, all.changes, fullKey);

    /// <summary>Keys whose values are shared by all games of a player.</summary>
    public IReadOnlySet<string> SharedKeys { get; init; } = new HashSet<string>();

    /// <summary>Returns a player's settings for one game. <see cref="Save"/> always saves the settings of all games and players.</summary>
    public Settings ForGame(int player, string game) => new(this, key => SharedKeys.Contains(key) ? $"{player}/{key}" : $"{player}/{game}/{key}");

    /// <summary>
    /// Gives a player the settings that were saved while nobody was signed in. The player's own settings aren't overwritten.
    /// </summary>
    internal void AdoptAnonymous(int player)
    {
        const string nobody = "0/";
        foreach (var key in KeysWithPrefix(nobody))
        {
            var own = $"{player}/{key[nobody.Length..]}";
            if (!Has(own)) Set(own, values[key]);
            Delete(key);
        }
    }

    public string GetText(string key, string fallback = "") => values.GetValueOrDefault(fullKey(key), fallback);

    public float GetFloat(string key, float fallback = 0) =>
        float.TryParse(GetText(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public int GetInt(string key, int fallback = 0)
    {
        var text = GetText(key);
        if (int.TryParse(text, CultureInfo.InvariantCulture, out var whole)) return whole;
        return double.TryParse(text, CultureInfo.InvariantCulture, out var value) && Math.Abs(value) < int.MaxValue
            ? (int)value
            : fallback;
    }

    public void Set(string key, string value)
    {
        key = fullKey(key);
        if (values.GetValueOrDefault(key) == value) return;
        values[key] = value;
        changes[key] = value;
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

    public bool Has(string key) => values.ContainsKey(fullKey(key));

    public string[] KeysWithPrefix(string prefix)
    {
        var start = fullKey(prefix);
        return [.. values.Keys.Where(key => key.StartsWith(start, StringComparison.Ordinal)).Select(key => key[(start.Length - prefix.Length)..])];
    }

    public void Delete(string key)
    {
        key = fullKey(key);
        if (values.Remove(key)) changes[key] = null;
    }

    /// <summary>
    /// Saves all changes, together or not at all. This is cheap, so call it after everything that a player wouldn't want to lose. The app
    /// also saves when a scene ends, when the window loses the focus or is minimised, and when the app ends. Returns false if the changes
    /// couldn't be written. The next save then tries again.
    /// </summary>
    public bool Save()
    {
        if (changes.Count > 0 && file.Write(changes)) changes.Clear();
        return changes.Count == 0;
    }
}

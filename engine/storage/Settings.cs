using System.Globalization;

namespace Whale.Engine.Storage;

/// <summary>
/// Small values that last. Keys are case-sensitive, and a number is converted on reading, since who wrote it may have meant another
/// kind. The app has one store of them; each game has a part of it for each who plays.
/// </summary>
public sealed class Settings
{
    readonly ISettingsFile file;
    readonly Dictionary<string, string> values;
    readonly Dictionary<string, string?> changes;
    readonly Func<string, string> fullKey;

    public Settings(ISettingsFile file) => (this.file, values, changes, fullKey) = (file, file.ReadAndCompact(), [], key => key);

    Settings(Settings all, Func<string, string> fullKey) => (file, values, changes, this.fullKey) = (all.file, all.values, all.changes, fullKey);

    /// <summary>Keys under which the games of one player find the same value.</summary>
    public IReadOnlySet<string> SharedKeys { get; init; } = new HashSet<string>();

    /// <summary>What a game keeps for a player. It is saved with all the rest.</summary>
    public Settings Of(int player, string game) => new(this, key => SharedKeys.Contains(key) ? $"{player}/{key}" : $"{player}/{game}/{key}");

    /// <summary>What games kept while nobody was known to play goes to the first player who comes, but for what they have already.</summary>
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

    /// <summary>Keeps a record. It is told whether the value is more than what was kept.</summary>
    public bool SetIfHigher(string key, float value)
    {
        if (value <= GetFloat(key)) return false;
        Set(key, value);
        Save();
        return true;
    }

    public bool Has(string key) => values.ContainsKey(fullKey(key));

    /// <summary>All that begin so.</summary>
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
    /// Makes all that was set last, together or not at all. It is cheap enough for every point that a player wouldn't want to lose.
    /// The app also saves when a scene ends, when another window comes to the front, when it is minimised and when it quits.
    /// False: it couldn't be written, and waits for the next save.
    /// </summary>
    public bool Save()
    {
        if (changes.Count > 0 && file.Write(changes)) changes.Clear();
        return changes.Count == 0;
    }
}

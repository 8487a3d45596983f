using System.Globalization;

namespace Whale.Engine.Storage;

/// <summary>
/// The app's one store of small values. Keys are case-sensitive, and a number is converted on reading,
/// since games that share a key may have written another kind.
/// </summary>
public sealed class Settings(ISettingsFile file)
{
    /// <summary>Keys that several games use with different meanings; each game has its own.</summary>
    static readonly HashSet<string> PerGame = ["GameMode", "HighScore", "HighestLevel"];

    readonly Dictionary<string, string> values = file.Read();
    readonly Dictionary<string, string?> changes = [];

    /// <summary>The game whose scene is open.</summary>
    public string Game { get; set; } = "";

    public string GetText(string key, string missing = "") => values.GetValueOrDefault(Full(key), missing);

    public float GetFloat(string key, float missing = 0) =>
        float.TryParse(GetText(key), CultureInfo.InvariantCulture, out var value) ? value : missing;

    public int GetInt(string key, int missing = 0)
    {
        var text = GetText(key);
        if (int.TryParse(text, CultureInfo.InvariantCulture, out var whole)) return whole;
        return double.TryParse(text, CultureInfo.InvariantCulture, out var value) && Math.Abs(value) < int.MaxValue
            ? (int)value
            : missing;
    }

    public void Set(string key, string value)
    {
        key = Full(key);
        if (values.GetValueOrDefault(key) == value) return;
        values[key] = value;
        changes[key] = value;
    }

    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));
    public void Set(string key, float value) => Set(key, value.ToString("R", CultureInfo.InvariantCulture));

    public bool Has(string key) => values.ContainsKey(Full(key));

    public void Delete(string key)
    {
        key = Full(key);
        if (values.Remove(key)) changes[key] = null;
    }

    /// <summary>
    /// Makes all that was set last, together or not at all. It is cheap enough for every point that a player wouldn't want to lose.
    /// The app also saves when a scene ends, when another window comes to the front, when it is minimised and when it quits.
    /// </summary>
    public void Save()
    {
        if (changes.Count > 0 && file.Write(changes)) changes.Clear();
    }

    string Full(string key) => Game != "" && PerGame.Contains(key) ? $"{Game}.{key}" : key;
}

namespace Whale.Engine.Storage;

/// <summary>Keeps settings in memory, for tests and for trying out a scene.</summary>
public sealed class MemorySettings : ISettingsFile
{
    readonly Dictionary<string, string> saved = [];

    public Dictionary<string, string> ReadAndCompact() => new(saved);

    public bool Write(IReadOnlyDictionary<string, string?> changes)
    {
        Apply(changes, saved);
        return true;
    }

    internal static void Apply(IReadOnlyDictionary<string, string?> changes, Dictionary<string, string> values)
    {
        foreach (var (key, value) in changes)
        {
            if (value == null) values.Remove(key);
            else values[key] = value;
        }
    }
}

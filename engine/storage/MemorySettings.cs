namespace Whale.Engine.Storage;

/// <summary>Keeps settings in memory, for tests and for trying out a scene.</summary>
public sealed class MemorySettings : ISettingsFile
{
    readonly Dictionary<string, string> savedValues = [];

    public Dictionary<string, string> ReadAndCompact() => new(savedValues); // Only a file has to be compacted.

    public bool Write(IReadOnlyDictionary<string, string?> changes)
    {
        Apply(changes, savedValues);
        return true;
    }

    /// <summary>Updates the values with changes. The value null deletes a key.</summary>
    internal static void Apply(IReadOnlyDictionary<string, string?> changes, Dictionary<string, string> values)
    {
        foreach (var (key, value) in changes)
        {
            if (value == null) values.Remove(key);
            else values[key] = value;
        }
    }
}

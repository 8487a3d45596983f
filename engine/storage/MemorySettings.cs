namespace Whale.Engine.Storage;

/// <summary>Settings that last as long as this object, for tests and for trying a scene.</summary>
public sealed class MemorySettings : ISettingsFile
{
    Dictionary<string, string> saved = [];

    public Dictionary<string, string> Read() => new(saved);
    public void Write(IReadOnlyDictionary<string, string> values) => saved = new(values);
}

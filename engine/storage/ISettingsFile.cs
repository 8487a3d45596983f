namespace Whale.Engine.Storage;

/// <summary>Stores settings: in a file for the app, or in memory for a test.</summary>
public interface ISettingsFile
{
    /// <summary>Returns all settings. Also removes outdated values from the file, because each save only adds to it.</summary>
    Dictionary<string, string> ReadAndCompact();

    /// <summary>Whether the file doesn't exist. The next save then has to contain all settings.</summary>
    bool IsMissing => false;

    /// <summary>
    /// Saves all these changes or, if anything goes wrong, none of them. The value null deletes a key. Returns false if the changes
    /// couldn't be saved.
    /// </summary>
    bool Write(IReadOnlyDictionary<string, string?> changes);
}

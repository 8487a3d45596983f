namespace Whale.Engine.Storage;

/// <summary>Where settings last: a file for the app, nothing for a test.</summary>
public interface ISettingsFile
{
    Dictionary<string, string> ReadAndCompact();

    /// <summary>Adds all these changes or, whatever happens meanwhile, none of them; null deletes. False: they couldn't be written.</summary>
    bool Write(IReadOnlyDictionary<string, string?> changes);
}

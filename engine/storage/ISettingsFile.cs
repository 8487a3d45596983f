namespace Whale.Engine.Storage;

/// <summary>Where settings last: a file for the app, nothing for a test.</summary>
public interface ISettingsFile
{
    Dictionary<string, string> Read();

    /// <summary>Replaces the whole content or, whatever happens meanwhile, leaves the old one.</summary>
    void Write(IReadOnlyDictionary<string, string> values);
}

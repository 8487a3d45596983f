using System.Text.Json;

namespace Whale.Engine.Storage;

/// <summary>Settings in a JSON file that is replaced whole, so that a kill at any moment leaves the old or the new one.</summary>
public sealed class SettingsFile(string path, Log log) : ISettingsFile
{
    static readonly JsonSerializerOptions Readable = new()
    {
        WriteIndented = true,
        Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    public Dictionary<string, string> Read()
    {
        if (!File.Exists(path)) return [];
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(path)) ?? [];
        }
        catch (JsonException error)
        {
            var aside = path + ".unreadable";
            File.Copy(path, aside, overwrite: true);
            log.Error($"[Settings] The settings can't be read and were put aside as {aside}: {error.Message}");
            return [];
        }
    }

    public void Write(IReadOnlyDictionary<string, string> values) => WholeFile.Write(path, JsonSerializer.SerializeToUtf8Bytes(values, Readable));
}

using System.Globalization;
using System.Text.Json;

namespace Whale.Media.VideoPlayer;

/// <summary>Stores the history of chosen films, with the newest first.</summary>
public sealed class BfHistoryManager : Component
{
    public const int MAX_HISTORY_COUNT = 20;
    public const string HISTORY_KEY = "BfVideoHistory";

    /// <summary>If the stored history can't be read, a copy is saved under this settings key.</summary>
    public const string UnreadableKey = "BfVideoHistory.Unreadable";

    static readonly JsonSerializerOptions Strictly = new() { RespectRequiredConstructorParameters = true, RespectNullableAnnotations = true };

    readonly List<VideoHistory> videoHistories = [];

    sealed record HistoryData(VideoHistory?[]? histories);

    protected override void OnCreate()
    {
        var stored = Settings.GetText(HISTORY_KEY);
        if (stored == "") return;
        try
        {
            videoHistories.AddRange(JsonSerializer.Deserialize<HistoryData>(stored, Strictly)?.histories?.OfType<VideoHistory>() ?? []);
        }
        catch (JsonException error)
        {
            Log.Warning($"加载历史记录失败: {error.Message}");
            Settings.Set(UnreadableKey, stored);
        }
    }

    public IReadOnlyList<VideoHistory> GetVideoHistories() => [.. videoHistories];

    /// <summary>Adds a film at the top of the history, or moves it there.</summary>
    public void AddVideoToHistory(string videoPath)
    {
        var now = World.Clock.GetLocalNow().ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
        videoHistories.RemoveAll(history => history.videoPath == videoPath);
        videoHistories.Insert(0, new(videoPath, ExtractAndDecodeFileName(videoPath), now));
        if (videoHistories.Count > MAX_HISTORY_COUNT) videoHistories.RemoveRange(MAX_HISTORY_COUNT, videoHistories.Count - MAX_HISTORY_COUNT);
        Save();
    }

    public void RemoveHistory(string videoPath)
    {
        if (videoHistories.RemoveAll(history => history.videoPath == videoPath) > 0) Save();
    }

    /// <summary>Returns the file name to show in the history, without URL escapes.</summary>
    public static string ExtractAndDecodeFileName(string filePath) =>
        filePath == "" ? "未知文件" : Uri.UnescapeDataString(filePath[(filePath.LastIndexOfAny(['/', '\\']) + 1)..]);

    void Save()
    {
        Settings.Set(HISTORY_KEY, JsonSerializer.Serialize(new HistoryData([.. videoHistories])));
        Settings.Save();
    }
}

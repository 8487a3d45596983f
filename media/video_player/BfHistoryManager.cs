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

    /// <summary>Rejects a history in which a film lacks its path, its name or its time.</summary>
    static readonly JsonSerializerOptions StrictOptions = new()
    {
        RespectRequiredConstructorParameters = true,
        RespectNullableAnnotations = true,
    };

    readonly List<VideoHistory> videoHistories = [];

    /// <summary>The history as it is stored. Its property must keep its name.</summary>
    sealed record HistoryData(VideoHistory?[]? histories);

    protected override void OnCreate()
    {
        var stored = Settings.GetText(HISTORY_KEY);
        if (stored == "") return;
        try
        {
            var data = JsonSerializer.Deserialize<HistoryData>(stored, StrictOptions);
            var storedFilms = data?.histories ?? [];
            videoHistories.AddRange(storedFilms.OfType<VideoHistory>()); // Skips films that are null.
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
        var excessCount = videoHistories.Count - MAX_HISTORY_COUNT;
        if (excessCount > 0) videoHistories.RemoveRange(MAX_HISTORY_COUNT, excessCount);
        Save();
    }

    public void RemoveHistory(string videoPath)
    {
        var removedCount = videoHistories.RemoveAll(history => history.videoPath == videoPath);
        if (removedCount > 0) Save();
    }

    /// <summary>Returns the file name to show in the history, without URL escapes.</summary>
    public static string ExtractAndDecodeFileName(string filePath)
    {
        if (filePath == "") return "未知文件";
        var nameStart = filePath.LastIndexOfAny(['/', '\\']) + 1;
        return Uri.UnescapeDataString(filePath[nameStart..]);
    }

    void Save()
    {
        Settings.Set(HISTORY_KEY, JsonSerializer.Serialize(new HistoryData([.. videoHistories])));
        Settings.Save();
    }
}

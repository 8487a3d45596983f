using Whale.Media.Film;

namespace Whale.Media.VideoPlayer;

/// <summary>Switches between the pages of the video player, and plays the selected film.</summary>
public sealed class BfGameManager : Component
{
    const float ShortestTimeout = 15;
    const float LongestTimeout = 120;
    const float FiftyMegabytes = 52428800;

    public BfSelectPanel selectPanel;
    public BfPlayPanel playPanel;
    public BfZaixianPanel zaixianPanel;
    public BfJishuPanel jishuPanel;
    public BfOnlinePlayPanel onlinePlayPanel;
    public BfHistoryManager historyManager;
    public FilmPlayer videoPlayer;

    /// <summary>Path or "file://" URL of the film to play.</summary>
    public string currentVideoPath = "";

    public BfOnlineVideoData onlineVideos = new([]);

    float timeout;

    protected override void OnCreate()
    {
        videoPlayer.Started.Add(StopWaiting);
        videoPlayer.Failed.Add(fault =>
        {
            Log.Warning($"视频播放错误: {fault}");
            Report(fault.ToText());
        });
    }

    /// <summary>Reads the catalogue of online films again, so that changes by the parents apply immediately.</summary>
    /// <param name="isAskedFor">
    /// Whether the child has opened the catalogue. If so, a missing file is created, with instructions for the parents.
    /// </param>
    public void ReadOnlineVideos(bool isAskedFor)
    {
        try
        {
            if (isAskedFor) BfOnlineVideoData.Prepare(World.Folder);
            onlineVideos = BfOnlineVideoData.Read(World.Folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[在线视频列表面板] {error.Message}");
        }
    }

    public void ShowSelectPanel() => selectPanel.Node.Open();
    public void ShowZaixianPanel() => zaixianPanel.Node.Open();

    public void ShowJishuPanel(BfVideoData video)
    {
        jishuPanel.Node.Open();
        jishuPanel.ShowEpisodeSelection(video);
    }

    public void ShowOnlinePlayPanel(BfVideoData video, int episodeIndex)
    {
        onlinePlayPanel.Node.Open();
        onlinePlayPanel.SetEpisodeInfo(onlineVideos, video, episodeIndex);
    }

    /// <summary>Plays <see cref="currentVideoPath"/>.</summary>
    public void StartPlayVideo()
    {
        if (currentVideoPath == "")
        {
            selectPanel.ShowErrorMessage("没有选择视频文件");
            return;
        }
        var file = PathOf(currentVideoPath);
        playPanel.Node.Open();
        playPanel.PlayVideo(file);
        timeout = TimeoutFor(File.Exists(file) ? new FileInfo(file).Length : 0);
        After(timeout, GiveUp);
    }

    /// <summary>
    /// Removes "file://" from the start of a path. Doesn't decode sequences such as "%20", because they can be part of a file name.
    /// </summary>
    public static string PathOf(string video) => video.StartsWith("file://", StringComparison.Ordinal) ? video["file://".Length..] : video;

    /// <summary>Returns the time limit, in seconds, for a film of this size to start playing.</summary>
    public static float TimeoutFor(long bytes) =>
        Math.Clamp(ShortestTimeout + 10 * (bytes / FiftyMegabytes), ShortestTimeout, LongestTimeout);

    internal void StopWaiting() => Cancel(GiveUp);

    void GiveUp()
    {
        videoPlayer.Stop();
        Report($"视频加载超时（{timeout:F0}秒）");
    }

    /// <summary>Shows an error on the film's page and in the film selection.</summary>
    void Report(string text)
    {
        StopWaiting();
        selectPanel.ShowErrorMessage(text);
        playPanel.ShowError(text);
    }
}

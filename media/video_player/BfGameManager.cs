using Whale.Media.Film;

namespace Whale.Media.VideoPlayer;

/// <summary>Opens the panels, and starts the films that are chosen.</summary>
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

    /// <summary>The film to play, as "file://" and its path.</summary>
    public string currentVideoPath = "";

    /// <summary>What there is on the web.</summary>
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

    /// <summary>The file is read anew each time, so that a parent sees at once what was written.</summary>
    /// <param name="isAskedFor">Whether somebody wants to see them: then a file to fill is written where there is none.</param>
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

    /// <summary>Opens <see cref="currentVideoPath"/>.</summary>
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

    /// <summary>The path may hold signs that would mean something else in an address, so only the beginning is taken off.</summary>
    public static string PathOf(string video) => video.StartsWith("file://", StringComparison.Ordinal) ? video["file://".Length..] : video;

    /// <summary>The seconds after which a film of so many bytes should be playing.</summary>
    public static float TimeoutFor(long bytes) =>
        Math.Clamp(ShortestTimeout + 10 * (bytes / FiftyMegabytes), ShortestTimeout, LongestTimeout);

    internal void StopWaiting() => Cancel(GiveUp);

    void GiveUp()
    {
        videoPlayer.Stop();
        Report($"视频加载超时（{timeout:F0}秒）");
    }

    /// <summary>Says it where the film should be, and on the panel with the choice, to which that leads back.</summary>
    void Report(string text)
    {
        StopWaiting();
        selectPanel.ShowErrorMessage(text);
        playPanel.ShowError(text);
    }
}

using Whale.Media.Film;

namespace Whale.Media.VideoPlayer;

/// <summary>Opens the panels, and plays the chosen films.</summary>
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

    /// <summary>The catalogue of films on the web.</summary>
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

    /// <summary>Reads the catalogue again, so that parents see their changes at once.</summary>
    /// <param name="isAskedFor">
    /// Whether the player has opened the catalogue. If it doesn't exist yet, a file with an explanation is then created.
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
    /// Returns the path without "file://". Nothing else is decoded, because a file's name may contain characters that have a meaning in
    /// addresses.
    /// </summary>
    public static string PathOf(string video) => video.StartsWith("file://", StringComparison.Ordinal) ? video["file://".Length..] : video;

    /// <summary>Returns the seconds after which a film of this size should be playing.</summary>
    public static float TimeoutFor(long bytes) =>
        Math.Clamp(ShortestTimeout + 10 * (bytes / FiftyMegabytes), ShortestTimeout, LongestTimeout);

    internal void StopWaiting() => Cancel(GiveUp);

    void GiveUp()
    {
        videoPlayer.Stop();
        Report($"视频加载超时（{timeout:F0}秒）");
    }

    /// <summary>Shows an error in place of the film, and also on the selection panel, because the player returns there.</summary>
    void Report(string text)
    {
        StopWaiting();
        selectPanel.ShowErrorMessage(text);
        playPanel.ShowError(text);
    }
}

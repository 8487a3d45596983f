using Whale.Media.Film;

namespace Whale.Media.VideoPlayer;

/// <summary>Leads from panel to panel, and starts the films that are chosen.</summary>
public sealed class BfGameManager : Single<BfGameManager>
{
    const float ShortestTimeout = 15;
    const float LongestTimeout = 120;
    const float FiftyMegabytes = 52428800;

    public Node? startPanel, selectPanel, playPanel, zaixianPanel, jishuPanel, onlinePlayPanel;
    public FilmPlayer? videoPlayer;

    /// <summary>The film to play, as "file://" and its path.</summary>
    public string currentVideoPath = "";

    /// <summary>What there is on the web.</summary>
    public BfOnlineVideoData onlineVideos = new([]);

    float timeout;

    public PlayMode currentPlayMode { get; private set; }

    protected override void OnAwake()
    {
        if (!videoPlayer) return;
        videoPlayer.Started.Add(StopWaiting);
        videoPlayer.Failed.Add(OnVideoPlayerError);
    }

    protected override void OnStart() => ShowStartPanel();

    public void ShowStartPanel() => Show(startPanel, PlayMode.None);
    public void ShowSelectPanel() => Show(selectPanel, PlayMode.Local);
    public void ShowZaixianPanel() => Show(zaixianPanel, PlayMode.Online);

    public void ShowJishuPanel(BfVideoData video)
    {
        Show(jishuPanel, PlayMode.Online);
        if (jishuPanel) jishuPanel.Get<BfJishuPanel>()?.ShowEpisodeSelection(video);
    }

    public void ShowOnlinePlayPanel(BfVideoData video, int episodeIndex)
    {
        Show(onlinePlayPanel, PlayMode.Online);
        if (onlinePlayPanel) onlinePlayPanel.Get<BfOnlinePlayPanel>()?.SetEpisodeInfo(onlineVideos, video, episodeIndex);
    }

    void Show(Node? panel, PlayMode mode)
    {
        StopWaiting();
        currentPlayMode = mode;
        panel.ShowInsteadOf(startPanel, selectPanel, playPanel, zaixianPanel, jishuPanel, onlinePlayPanel);
    }

    /// <summary>Opens <see cref="currentVideoPath"/>.</summary>
    public void StartPlayVideo()
    {
        if (currentVideoPath == "")
        {
            NotifyVideoError("没有选择视频文件");
            return;
        }
        if (!videoPlayer) return;
        var file = PathOf(currentVideoPath);
        Show(playPanel, PlayMode.Local);
        videoPlayer.Prepare(file);
        timeout = TimeoutFor(File.Exists(file) ? new FileInfo(file).Length : 0);
        After(timeout, GiveUp);
    }

    /// <summary>The path may hold signs that would mean something else in an address, so only the beginning is taken off.</summary>
    public static string PathOf(string video) => video.StartsWith("file://", StringComparison.Ordinal) ? video["file://".Length..] : video;

    /// <summary>The seconds after which a film of so many bytes should be playing.</summary>
    public static float TimeoutFor(long bytes) =>
        Math.Clamp(ShortestTimeout + 10 * (bytes / FiftyMegabytes), ShortestTimeout, LongestTimeout);

    void StopWaiting() => Cancel(GiveUp);

    void GiveUp()
    {
        videoPlayer!.Stop();
        var text = $"视频加载超时（{timeout:F0}秒）";
        NotifyVideoError(text);
        if (playPanel) playPanel.Get<BfPlayPanel>()?.ShowError(text);
    }

    void OnVideoPlayerError(string fault)
    {
        StopWaiting();
        Log.Warning($"视频播放错误: {fault}");
        NotifyVideoError(fault switch
        {
            _ when fault.Contains("Can't open") => "无法打开视频文件，它可能已被移动或删除",
            _ when fault.Contains("permission") => "没有权限打开这个视频文件",
            _ when fault.Contains("Unsupported") => "视频格式不支持，建议选择MP4格式",
            _ => $"视频加载失败: {fault}",
        });
    }

    /// <summary>Says it on the panel with the choice. <see cref="BfPlayPanel"/> has words of its own.</summary>
    void NotifyVideoError(string text)
    {
        if (selectPanel) selectPanel.Get<BfSelectPanel>()?.ShowErrorMessage(text);
    }
}

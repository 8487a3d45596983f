using Whale.Media.Film;

namespace Whale.Media.VideoPlayer;

/// <summary>Switches between the pages of the video player, and plays the selected film.</summary>
public sealed class BfGameManager : Component
{
    // Seconds until a film must have started to play.
    const float MinTimeout = 15;
    const float MaxTimeout = 120;

    /// <summary>Seconds by which each 50 MB of a film extend the timeout.</summary>
    const float TimeoutPer50Megabytes = 10;

    const float FiftyMegabytes = 50 << 20;

    public BfSelectPanel selectPanel;
    public BfPlayPanel playPanel;

    /// <summary>The list of online films ("zaixian" means online).</summary>
    public BfZaixianPanel zaixianPanel;

    /// <summary>The episodes of an online series ("jishu" means the number of episodes).</summary>
    public BfJishuPanel jishuPanel;

    public BfOnlinePlayPanel onlinePlayPanel;
    public BfHistoryManager historyManager;
    public FilmPlayer videoPlayer;

    /// <summary>Path or "file://" URL of the film to play.</summary>
    public string currentVideoPath = "";

    /// <summary>The catalogue of online films. It is empty until <see cref="ReadCatalogueFile"/> has read it.</summary>
    public BfOnlineVideoData onlineVideos = new([]);

    /// <summary>Shows an error if the current film takes too long to load.</summary>
    Coroutine? loadingTimeout;

    protected override void OnCreate()
    {
        videoPlayer.Started.Add(CancelLoadingTimeout);
        videoPlayer.Failed.Add(fault =>
        {
            Log.Warning($"视频播放错误: {fault}");
            ShowError(TextOnFilmPage(fault), TextInSelection(fault));
        });
    }

    static string TextOnFilmPage(FilmFault fault)
    {
        var needsVlc = fault is FilmFault.UnreadableWithoutVlc or FilmFault.NoDecoder;
        return needsVlc ? $"播放错误: {fault.ToText()}" : fault.ToText();
    }

    static string TextInSelection(FilmFault fault) =>
        fault == FilmFault.Unreadable ? "视频格式不支持，建议选择MP4格式" : $"视频加载失败: {fault.ToText()}";

    /// <summary>Reads the catalogue of online films again, so that changes by the parents apply immediately.</summary>
    /// <param name="createsMissingFile">Whether to create the catalogue's file if it is missing, with instructions for the parents.</param>
    public void ReadCatalogueFile(bool createsMissingFile)
    {
        try
        {
            if (createsMissingFile) BfOnlineVideoData.Prepare(World.Folder);
            onlineVideos = BfOnlineVideoData.Read(World.Folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[在线视频列表面板] {error.Message}");
        }
    }

    public void ShowSelectPanel() => selectPanel.Node.Open();
    public void ShowZaixianPanel() => zaixianPanel.Node.Open();

    /// <summary>Shows the episodes of an online series.</summary>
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
        var size = File.Exists(file) ? new FileInfo(file).Length : 0;
        loadingTimeout = Run(LimitLoading(TimeoutFor(size)));
    }

    /// <summary>
    /// Removes "file://" from the start of a path. Doesn't decode sequences such as "%20", because they can be part of a file name.
    /// </summary>
    public static string PathOf(string video)
    {
        const string scheme = "file://";
        return video.StartsWith(scheme, StringComparison.Ordinal) ? video[scheme.Length..] : video;
    }

    /// <summary>Returns the time limit, in seconds, for a film of this size to start playing.</summary>
    public static float TimeoutFor(long bytes)
    {
        var timeout = MinTimeout + TimeoutPer50Megabytes * (bytes / FiftyMegabytes);
        return Math.Clamp(timeout, MinTimeout, MaxTimeout);
    }

    /// <summary>Cancels the timeout for loading the film, because the film plays or was closed.</summary>
    internal void CancelLoadingTimeout() => loadingTimeout?.Stop();

    IEnumerator<Wait> LimitLoading(float timeout)
    {
        // The film begins to load only when the browser has started, which takes long on a slow computer.
        yield return Wait.While(() => videoPlayer.IsStarting);
        yield return Wait.Seconds(timeout);
        videoPlayer.Stop();
        var text = $"视频加载超时（{timeout:F0}秒）";
        ShowError(text, text);
    }

    /// <summary>Shows an error on the film's page, and in the film selection to which this page returns.</summary>
    void ShowError(string textOnFilmPage, string textInSelection)
    {
        CancelLoadingTimeout();
        selectPanel.ShowErrorMessage(textInSelection);
        playPanel.ShowError(textOnFilmPage);
    }
}

using Whale.Media.Film;

namespace Whale.Media.PictureBooks;

/// <summary>Downloads and plays films that tell the stories of picture books. At the end of a film, offers the next one.</summary>
public sealed class HbSceneManager : Component
{
    /// <summary>At most this many attempts to delete a damaged film.</summary>
    const int MaxDeletionAttempts = 50;

    const float SecondsBetweenDeletionAttempts = 0.1f;

    public HbVideoDownloader downloader;
    public Node selectPanel, completePanel;
    public HbPlayPanel playPanel;

    /// <summary>One button for each picture book, in the order on the shelf.</summary>
    public HbVideoButton[] videoButtons = [];

    public Button nextButton, shelfButton;

    /// <summary>Button of the book that the child has opened last.</summary>
    HbVideoButton? currentButton;

    /// <summary>
    /// Whether to download the current film again if it is damaged. False if it has only just been downloaded, because another download
    /// wouldn't help.
    /// </summary>
    bool mayDownloadAgain;

    protected override void OnCreate()
    {
        foreach (var button in videoButtons) button.OnButtonClicked.Add(OnVideoButtonClicked);
        playPanel.exitButton.OnClick(ShowSelectPanel);
        playPanel.OnVideoFinished.Add(OnVideoFinished);
        playPanel.OnVideoDamaged.Add(OnVideoDamaged);
        nextButton.OnClick(OnNextClicked);
        shelfButton.OnClick(ShowSelectPanel);
    }

    /// <summary>Cancels a running download when the child leaves the scene.</summary>
    protected override void OnDestroy()
    {
        downloader.ClearCallbacks();
        downloader.CancelDownload();
    }

    void ShowSelectPanel()
    {
        selectPanel.Open();
        RefreshButtonCacheStatus();
    }

    void RefreshButtonCacheStatus()
    {
        foreach (var button in videoButtons) button.ResetStatus();
    }

    // ---- Downloading and playing a video ----

    void OnVideoButtonClicked(HbVideoButton button)
    {
        currentButton = button;
        var isCached = HbConfig.IsVideoCached(button.videoData);
        mayDownloadAgain = isCached;
        if (isCached) StartPlayback(button);
        else StartDownload(button);
    }

    /// <summary>
    /// Downloads a book, and then opens it unless the child has opened another book meanwhile. Cancels any other download.
    /// </summary>
    void StartDownload(HbVideoButton button)
    {
        RefreshButtonCacheStatus();
        downloader.ClearCallbacks();
        downloader.OnProgressUpdate.Add(progress =>
        {
            button.UpdateProgress(progress);
            ShowDownloadStatus(button, $"正在下载 {MathF.Round(progress)}%");
        });
        downloader.OnDownloadComplete.Add(_ =>
        {
            button.OnDownloadComplete();
            if (currentButton == button) StartPlayback(button);
        });
        downloader.OnDownloadFailed.Add(fault =>
        {
            Log.Warning($"[HbSceneManager] 下载失败: {fault}");
            button.OnDownloadFailed();
            ShowDownloadStatus(button, $"下载失败: {fault}");
        });
        downloader.StartDownload(button.videoData);
    }

    /// <summary>Shows the state of a book's download on the film's page, but only if this page is open for this book.</summary>
    void ShowDownloadStatus(HbVideoButton button, string text)
    {
        // The page is open during a download if the film was damaged, or if the child has chosen the next book. Otherwise, the shelf is
        // open.
        var isPageOpen = playPanel.IsRunning && currentButton == button;
        if (isPageOpen) playPanel.controls.ShowStatus(text);
    }

    void StartPlayback(HbVideoButton button)
    {
        playPanel.Node.Open(back: ShowSelectPanel);
        playPanel.controls.Open(HbConfig.GetCacheFilePath(button.videoData));
    }

    void OnVideoFinished()
    {
        var isLastBook = currentButton == videoButtons[^1];
        nextButton.Node.IsActive = !isLastBook;
        completePanel.Open(back: ShowSelectPanel);
    }

    /// <summary>Opens the next picture book, and downloads it first if necessary.</summary>
    void OnNextClicked()
    {
        completePanel.Close();
        var currentIndex = Array.IndexOf(videoButtons, currentButton);
        OnVideoButtonClicked(videoButtons[currentIndex + 1]);
    }

    void OnVideoDamaged(FilmFault fault) => Run(ReplaceDamagedVideo(currentButton!, fault));

    /// <summary>Downloads a damaged film again, but only once, because the file on the server may be damaged too.</summary>
    IEnumerator<Wait> ReplaceDamagedVideo(HbVideoButton button, FilmFault fault)
    {
        playPanel.controls.film.Stop();
        var file = HbConfig.GetCacheFilePath(button.videoData);
        for (var attempt = 1; attempt <= MaxDeletionAttempts; attempt++)
        {
            // Windows can't delete the file until VLC has closed it, which takes up to a second.
            if (Download.TryDelete(file)) break;
            yield return Wait.Seconds(SecondsBetweenDeletionAttempts);
        }

        var hasOpenedAnotherBook = currentButton != button;
        if (hasOpenedAnotherBook) yield break;
        if (!mayDownloadAgain)
        {
            var reason = fault == FilmFault.Unreadable ? "这本书打不开，过一会儿再试试" : fault.ToText();
            ShowDownloadStatus(button, $"播放失败: {reason}");
            yield break;
        }
        mayDownloadAgain = false;
        StartDownload(button);
    }
}

namespace Whale.Media.PictureBooks;

/// <summary>Leads from the shelf into a book, which is downloaded first if it isn't there, and from its end to the next one.</summary>
public sealed class HbSceneManager : Component
{
    public HbVideoDownloader downloader;
    public Node selectPanel, completePanel;
    public HbPlayPanel playPanel;

    /// <summary>In the order in which one book follows the other.</summary>
    public HbVideoButton[] videoButtons = [];

    public Button nextButton, shelfButton;

    HbVideoButton? currentButton;

    /// <summary>Whether the current book has just come from the server.</summary>
    bool isFresh;

    protected override void OnCreate()
    {
        foreach (var button in videoButtons) button.OnButtonClicked.Add(OnVideoButtonClicked);
        playPanel.exitButton.OnClick(ShowSelectPanel);
        playPanel.OnVideoFinished.Add(OnVideoFinished);
        playPanel.OnVideoDamaged.Add(OnVideoDamaged);
        nextButton.OnClick(OnNextClicked);
        shelfButton.OnClick(ShowSelectPanel);
    }

    /// <summary>Nobody waits for a book any more.</summary>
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

    // ---- Into a book ----

    void OnVideoButtonClicked(HbVideoButton button)
    {
        currentButton = button;
        isFresh = !HbConfig.IsVideoCached(button.videoData);
        if (!isFresh) StartPlayback(button);
        else StartDownload(button);
    }

    /// <summary>
    /// One download replaces the other, whose button can be used again. Who opens another book meanwhile isn't taken out of it.
    /// </summary>
    void StartDownload(HbVideoButton button)
    {
        RefreshButtonCacheStatus();
        downloader.ClearCallbacks();
        downloader.OnProgressUpdate.Add(progress =>
        {
            button.UpdateProgress(progress);
            TellReader(button, $"正在下载 {MathF.Round(progress)}%");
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
            TellReader(button, $"下载失败: {fault}");
        });
        downloader.StartDownload(button.videoData);
    }

    /// <summary>Who waits for the next book at the end of another one doesn't see the shelf.</summary>
    void TellReader(HbVideoButton button, string text)
    {
        if (playPanel.IsRunning && currentButton == button) playPanel.controls.Say(text);
    }

    void StartPlayback(HbVideoButton button)
    {
        playPanel.Node.Open(back: ShowSelectPanel);
        playPanel.controls.Open(HbConfig.GetCacheFilePath(button.videoData));
    }

    void OnVideoFinished()
    {
        nextButton.Node.IsActive = NextButton;
        completePanel.Open(back: ShowSelectPanel);
    }

    /// <summary>Who wants the next book waits for it where this one was.</summary>
    void OnNextClicked()
    {
        completePanel.Close();
        OnVideoButtonClicked(NextButton!);
    }

    /// <summary>A damaged book comes anew, unless it is damaged on the server too.</summary>
    void OnVideoDamaged()
    {
        File.Delete(HbConfig.GetCacheFilePath(currentButton!.videoData));
        if (isFresh)
        {
            TellReader(currentButton, "播放失败: 这本书坏了，以后再试试");
            return;
        }
        isFresh = true;
        StartDownload(currentButton);
    }

    HbVideoButton? NextButton => videoButtons.SkipWhile(button => button != currentButton).Skip(1).FirstOrDefault();
}

namespace Whale.Media.PictureBooks;

/// <summary>A button that opens a picture book, and shows how much of the book has been downloaded.</summary>
public sealed class HbVideoButton : Component
{
    const float SecondsToSeeAFailure = 2;

    public required HbVideoData videoData { get; init; }
    public Button button;
    public Label progressText;
    public Bar progressBar;
    public Node progressPanel, cachedMark;

    public DownloadStatus currentStatus { get; private set; }
    public float currentProgress { get; private set; }

    public Signal<HbVideoButton> OnButtonClicked { get; } = new();

    protected override void OnCreate() => button.OnClick(() =>
    {
        if (currentStatus != DownloadStatus.Downloading) OnButtonClicked.Raise(this);
    });

    protected override void OnStart() => ResetStatus();

    public void UpdateProgress(float progress)
    {
        currentProgress = Math.Clamp(progress, 0, 100);
        Show(DownloadStatus.Downloading, $"{MathF.Round(currentProgress)}%");
    }

    public void OnDownloadComplete()
    {
        currentProgress = 100;
        Show(DownloadStatus.Cached);
    }

    public void OnDownloadFailed()
    {
        Show(DownloadStatus.Failed, "失败");
        After(SecondsToSeeAFailure, ResetStatus);
    }

    public void ResetStatus()
    {
        currentProgress = 0;
        Show(HbConfig.IsVideoCached(videoData) ? DownloadStatus.Cached : DownloadStatus.NotStarted);
    }

    /// <param name="progress">Text in front of the book's cover, or an empty string to show no text.</param>
    void Show(DownloadStatus status, string progress = "")
    {
        Cancel(ResetStatus);
        currentStatus = status;
        progressText.Text = progress;
        progressBar.Fraction = currentProgress / 100;
        progressBar.Node.IsActive = status == DownloadStatus.Downloading;
        progressPanel.IsActive = progress != "";
        cachedMark.IsActive = status == DownloadStatus.Cached;
    }
}

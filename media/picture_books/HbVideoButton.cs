namespace Whale.Media.PictureBooks;

/// <summary>A button that opens a picture book, which is a film. Shows how much of the film has been downloaded.</summary>
public sealed class HbVideoButton : Component
{
    /// <summary>Seconds for which the button shows that a download has failed.</summary>
    const float FailureDuration = 2;

    public required HbVideoData videoData { get; init; }
    public Button button;
    public Label progressText;
    public Bar progressBar;

    /// <summary>Dark panel in front of the cover, with the progress of the download or its failure.</summary>
    public Node progressPanel;

    /// <summary>Play icon on a book that has been downloaded already.</summary>
    public Node cachedMark;

    public DownloadStatus currentStatus { get; private set; }

    /// <summary>Progress of the download in percent.</summary>
    public float currentProgress { get; private set; }

    /// <summary>Raised with this component when the child taps the button, unless the film is being downloaded.</summary>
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
        After(FailureDuration, ResetStatus);
    }

    public void ResetStatus()
    {
        currentProgress = 0;
        Show(HbConfig.IsVideoCached(videoData) ? DownloadStatus.Cached : DownloadStatus.NotStarted);
    }

    /// <param name="text">Text in front of the book's cover, or an empty string to show the whole cover.</param>
    void Show(DownloadStatus status, string text = "")
    {
        // An earlier failure would reset the new status after a moment.
        Cancel(ResetStatus);
        currentStatus = status;
        progressText.Text = text;
        progressBar.Fraction = currentProgress / 100;
        progressBar.Node.IsActive = status == DownloadStatus.Downloading;
        progressPanel.IsActive = text != "";
        cachedMark.IsActive = status == DownloadStatus.Cached;
    }
}

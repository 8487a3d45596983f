namespace Whale.Media.PictureBooks;

/// <summary>Downloads films one at a time. All scenes use the same downloader, so that two downloads never open the same file.</summary>
public sealed class HbVideoDownloader : Component
{
    /// <summary>Seconds after which a download is cancelled.</summary>
    const float DOWNLOAD_TIMEOUT = 300;

    /// <summary>The current or the last download.</summary>
    Download? download;

    /// <summary>Time at which the current download is cancelled.</summary>
    double deadline;

    public required VideoRequest Request { get; init; }

    /// <summary>Raised with the progress in percent.</summary>
    public Signal<float> OnProgressUpdate { get; } = new();

    /// <summary>Raised with the path of the downloaded film.</summary>
    public Signal<string> OnDownloadComplete { get; } = new();

    /// <summary>Raised with an error message.</summary>
    public Signal<string> OnDownloadFailed { get; } = new();

    public bool IsDownloading { get; private set; }

    /// <summary>Deletes incomplete downloads that a crash has left behind.</summary>
    protected override void OnCreate()
    {
        Node.KeepForever();
        Download.DeleteUnfinished(HbConfig.GetCacheDirectory());
    }

    protected override void OnDestroy() => CancelDownload();

    public void ClearCallbacks()
    {
        OnProgressUpdate.Clear();
        OnDownloadComplete.Clear();
        OnDownloadFailed.Clear();
    }

    /// <summary>Starts a download and cancels the previous one. Does nothing if the same film is already being downloaded.</summary>
    public void StartDownload(HbVideoData videoData)
    {
        var isAlreadyRunning = IsDownloading && videoData == download!.Video;
        if (isAlreadyRunning) return;
        CancelDownload();
        var path = HbConfig.GetCacheFilePath(videoData);
        if (HbConfig.IsVideoCached(videoData))
        {
            Complete(path);
            return;
        }
        // The new download waits until the cancelled one has closed its file, because both may write to the same one.
        download = new Download(Request, videoData, path, previousDownload: download, Log);
        deadline = Time.RealNow + DOWNLOAD_TIMEOUT;
        IsDownloading = true;
    }

    public void CancelDownload()
    {
        IsDownloading = false;
        download?.Cancel();
    }

    protected override void OnUpdate()
    {
        if (!IsDownloading) return;
        if (download!.IsDone)
        {
            IsDownloading = false;
            if (download.Fault == "") Complete(HbConfig.GetCacheFilePath(download.Video));
            else OnDownloadFailed.Raise(download.Fault);
        }
        else if (Time.RealNow > deadline)
        {
            CancelDownload();
            OnDownloadFailed.Raise(Download.ConnectionError);
        }
        else OnProgressUpdate.Raise(download.Progress * 100);
    }

    void Complete(string path)
    {
        OnProgressUpdate.Raise(100);
        OnDownloadComplete.Raise(path);
    }
}

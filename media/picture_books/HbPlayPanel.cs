using Whale.Media.Film;

namespace Whale.Media.PictureBooks;

/// <summary>Plays a book's film.</summary>
public sealed class HbPlayPanel : Component
{
    public FilmPlayer? videoPlayer;
    public Button? exitButton, pauseButton;
    public Label? statusText;

    public Signal OnExitClicked { get; } = new();
    public Signal OnVideoFinished { get; } = new();

    /// <summary>The file is no whole film.</summary>
    public Signal OnVideoDamaged { get; } = new();

    protected override void OnCreate()
    {
        exitButton.OnClick(OnExitClicked.Raise);
        pauseButton.OnClick(OnPauseClicked);
        if (!videoPlayer) return;
        videoPlayer.Prepared.Add(videoPlayer.Play);
        videoPlayer.Started.Add(() => ShowStatus(""));
        videoPlayer.Ended.Add(OnVideoFinished.Raise);
        videoPlayer.Failed.Add(fault =>
        {
            Log.Warning($"[HbPlayPanel] 视频播放错误: {fault}");
            ShowStatus($"播放失败: {fault}");
            if (fault.Contains("Unsupported")) OnVideoDamaged.Raise();
        });
    }

    /// <summary>Wherever the player goes from here, the film isn't heard there.</summary>
    protected override void OnDisable()
    {
        if (videoPlayer) videoPlayer.Stop();
    }

    protected override bool OnBack()
    {
        OnExitClicked.Raise();
        return true;
    }

    public void PlayVideo(string videoPath)
    {
        ShowStatus("正在加载视频...");
        if (videoPlayer) videoPlayer.Prepare(videoPath);
    }

    public void ShowStatus(string text)
    {
        pauseButton.SetPicture(text == "" ? Signs.Pause : Signs.Play);
        if (!statusText) return;
        statusText.Text = text;
        statusText.Node.IsActive = text != "";
    }

    void OnPauseClicked()
    {
        if (!videoPlayer) return;
        if (!videoPlayer.IsPlaying)
        {
            videoPlayer.Play();
            return;
        }
        videoPlayer.Pause();
        ShowStatus("已暂停");
    }
}

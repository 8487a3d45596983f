using Whale.Media.Film;

namespace Whale.Media.VideoPlayer;

/// <summary>Shows a film under the pattern that trains the eye, with a button to pause it and a slider to move in it.</summary>
public sealed class BfPlayPanel : Component
{
    const float DRAG_SEEK_INTERVAL = 0.1f;
    const float UI_UPDATE_INTERVAL = 1;
    const float SecondsToReadAnError = 10;

    public FilmPlayer? videoPlayer;
    public Button? playPauseButton, backButton;
    public Slider? progressSlider;
    public Label? timeText, statusText;

    /// <summary>Holds what lies over the film.</summary>
    public Node? rasterPanel;

    bool isDragging;
    double lastDragTime = double.NegativeInfinity;
    double lastUpdateTime = double.NegativeInfinity;

    double Duration => videoPlayer ? videoPlayer.Length : 0;

    protected override void OnCreate()
    {
        playPauseButton.OnClick(OnPlayPauseButtonClick);
        backButton.OnClick(OnBackButtonClick);
        if (progressSlider)
        {
            progressSlider.Changed.Add(OnProgressSliderChanged);
            progressSlider.Grabbed.Add(() => isDragging = true);
            progressSlider.Dropped.Add(OnProgressSliderEndDrag);
        }
        if (!videoPlayer) return;
        videoPlayer.Prepared.Add(OnVideoPrepared);
        videoPlayer.Started.Add(() => ShowPlaying("正在播放"));
        videoPlayer.Ended.Add(OnVideoFinished);
        videoPlayer.Failed.Add(OnVideoError);
    }

    protected override void OnEnable()
    {
        isDragging = false;
        Use(false);
        ShowProgress(0);
        ShowPlaying("正在加载视频...");
    }

    /// <summary>Wherever the player goes from here, the film isn't heard there.</summary>
    protected override void OnDisable()
    {
        if (videoPlayer) videoPlayer.Stop();
    }

    protected override bool OnBack()
    {
        OnBackButtonClick();
        return true;
    }

    static void OnBackButtonClick() => BfGameManager.Instance?.ShowSelectPanel();

    /// <summary>A film that is over stands at its beginning, from where it would play again.</summary>
    protected override void OnUpdate()
    {
        if (isDragging || !videoPlayer || !videoPlayer.IsPlaying || Duration <= 0 || Time.Now - lastUpdateTime < UI_UPDATE_INTERVAL) return;
        lastUpdateTime = Time.Now;
        ShowProgress(videoPlayer.Position);
    }

    // ---- What the film tells ----

    void OnVideoPrepared()
    {
        Use(true);
        ShowProgress(0);
        videoPlayer!.Play();
    }

    void OnVideoFinished()
    {
        ShowPlaying("播放完成");
        ShowProgress(0);
    }

    void OnVideoError(string fault) => ShowError(fault switch
    {
        _ when fault.Contains("Unsupported") => "视频格式不支持，请选择MP4或其他常见格式",
        _ when fault.Contains("permission") => "文件访问权限不足，请检查存储权限",
        _ when fault.Contains("not found") => "文件不存在或无法访问，请重新选择",
        _ => $"播放错误: {fault}",
    });

    /// <summary>Leaves the time to read what is wrong, and leads back to the choice.</summary>
    public void ShowError(string text)
    {
        ShowPlaying(text);
        Run(Return());

        static IEnumerator<Wait> Return()
        {
            yield return Wait.Seconds(SecondsToReadAnError);
            OnBackButtonClick();
        }
    }

    // ---- What the player does ----

    void OnPlayPauseButtonClick()
    {
        if (!videoPlayer) return;
        if (!videoPlayer.IsPlaying)
        {
            videoPlayer.Play();
            return;
        }
        videoPlayer.Pause();
        ShowPlaying("已暂停");
    }

    /// <summary>The slider also changes when the film goes on; then there is nothing to do.</summary>
    void OnProgressSliderChanged(float share)
    {
        if (!isDragging || Duration <= 0) return;
        ShowTime(Duration * share);
        if (Time.Now - lastDragTime < DRAG_SEEK_INTERVAL) return;
        lastDragTime = Time.Now;
        videoPlayer!.Position = Duration * share;
    }

    void OnProgressSliderEndDrag()
    {
        isDragging = false;
        if (Duration > 0) videoPlayer!.Position = Duration * progressSlider!.Value;
    }

    // ---- What is seen ----

    /// <summary>While the film plays, its state can be seen without words.</summary>
    void ShowPlaying(string status)
    {
        var isPlaying = videoPlayer && videoPlayer.IsPlaying;
        playPauseButton.SetPicture(isPlaying ? Signs.Pause : Signs.Play);
        if (!statusText) return;
        statusText.Text = status;
        statusText.Node.IsActive = !isPlaying;
    }

    void Use(bool isUsable)
    {
        if (playPauseButton) playPauseButton.IsInteractable = isUsable;
        if (progressSlider) progressSlider.IsInteractable = isUsable;
        if (rasterPanel) rasterPanel.IsActive = isUsable;
    }

    void ShowProgress(double time)
    {
        if (progressSlider) progressSlider.Value = Duration > 0 ? (float)(time / Duration) : 0;
        ShowTime(time);
    }

    void ShowTime(double time) => timeText.SetText($"{((float)time).ToClock()} / {((float)Duration).ToClock()}");
}

using Whale.Media.Film;

namespace Whale.Media.VideoPlayer;

/// <summary>Plays a film that is covered by a training pattern, with a slider to seek.</summary>
public sealed class BfPlayPanel : Component
{
    /// <summary>While the child drags the slider, the film seeks at most once in this many seconds.</summary>
    const float DRAG_SEEK_INTERVAL = 0.1f;

    /// <summary>Seconds between updates of the slider and the time.</summary>
    const float UI_UPDATE_INTERVAL = 1;

    /// <summary>Seconds for which an error is visible.</summary>
    const float ErrorDuration = 10;

    public BfGameManager manager;
    public FilmControls controls;
    public Button backButton;
    public Slider progressSlider;
    public Label timeText;

    /// <summary>Contains the training patterns that cover the film.</summary>
    public Node rasterPanel;

    /// <summary>Whether the child is dragging the slider.</summary>
    bool isDragging;

    /// <summary>Time of the last seek during a drag.</summary>
    double lastDragTime = double.NegativeInfinity;

    /// <summary>Time at which the slider last followed the film.</summary>
    double lastUpdateTime = double.NegativeInfinity;

    FilmPlayer videoPlayer => controls.film;
    double Duration => videoPlayer.Length;

    protected override void OnCreate()
    {
        backButton.OnClick(Node.Close);
        progressSlider.Changed.Add(OnProgressSliderChanged);
        progressSlider.Grabbed.Add(() => isDragging = true);
        progressSlider.Dropped.Add(OnProgressSliderEndDrag);
        videoPlayer.Prepared.Add(() => ResetControls(isFilmLoaded: true));
        videoPlayer.Ended.Add(() => ShowProgress(0));
    }

    protected override void OnDisable()
    {
        CancelCalls(); // Otherwise, `ShowError` could still close this page after the child has opened another film.
        manager.CancelLoadingTimeout();
    }

    public void PlayVideo(string file)
    {
        controls.Open(file);
        isDragging = false;
        ResetControls(isFilmLoaded: false);
    }

    /// <summary>Shows an error for a few seconds, and then returns to the film selection.</summary>
    public void ShowError(string text)
    {
        controls.ShowStatus(text);
        After(ErrorDuration, Node.Close);
    }

    /// <summary>Moves the slider while the film plays.</summary>
    protected override void OnUpdate()
    {
        var followsFilm = !isDragging && videoPlayer.IsPlaying && Duration > 0;
        if (!followsFilm || Time.Now - lastUpdateTime < UI_UPDATE_INTERVAL) return;
        lastUpdateTime = Time.Now;
        ShowProgress(videoPlayer.Position);
    }

    // ---- The slider ----

    /// <summary>Seeks while the child drags the slider. Changes that come from playback are ignored.</summary>
    void OnProgressSliderChanged(float fraction)
    {
        if (!isDragging || Duration <= 0) return;
        ShowTime(Duration * fraction);
        if (Time.Now - lastDragTime < DRAG_SEEK_INTERVAL) return;
        lastDragTime = Time.Now;
        videoPlayer.Position = Duration * fraction;
    }

    void OnProgressSliderEndDrag()
    {
        isDragging = false;
        if (Duration > 0) videoPlayer.Position = Duration * progressSlider.Value;
    }

    // ---- Controls and time ----

    /// <summary>Shows the start of the film. The controls and the training pattern work only when the film is loaded.</summary>
    void ResetControls(bool isFilmLoaded)
    {
        controls.playPauseButton.IsInteractable = isFilmLoaded;
        progressSlider.IsInteractable = isFilmLoaded;
        rasterPanel.IsActive = isFilmLoaded;
        ShowProgress(0);
    }

    void ShowProgress(double time)
    {
        progressSlider.Value = Duration > 0 ? (float)(time / Duration) : 0;
        ShowTime(time);
    }

    void ShowTime(double time) => timeText.Text = $"{((float)time).ToClock()} / {((float)Duration).ToClock()}";
}

namespace Whale.Media.Film;

/// <summary>
/// Opens a film and starts it as soon as it has loaded. Has a button that pauses the film, and a text that shows its status. Each page
/// explains in its own words why a film failed.
/// </summary>
public sealed class FilmControls : Component
{
    public FilmPlayer film;
    public Button playPauseButton;
    public Label statusText;

    protected override void OnCreate()
    {
        playPauseButton.OnClick(PlayOrPause);
        film.Prepared.Add(film.Play);
        film.Started.Add(() => ShowStatus("正在播放")); // This text stays hidden, but the call also hides the last one and updates the button.
        film.Ended.Add(() => ShowStatus("播放完成"));
    }

    /// <summary>Stops the film and its sound when the child leaves the page.</summary>
    protected override void OnDisable() => film.Stop();

    public void Open(string file)
    {
        film.Prepare(file);
        ShowStatus("正在加载视频...");
    }

    /// <summary>Shows a status text, which is hidden while the film plays. Also updates the icon of the pause button.</summary>
    public void ShowStatus(string status)
    {
        playPauseButton.SetPicture(film.IsPlaying ? Icons.Pause : Icons.Play);
        statusText.Text = status;
        statusText.Node.IsActive = !film.IsPlaying;
    }

    public void PlayOrPause()
    {
        if (!film.IsPlaying)
        {
            film.Play();
            return;
        }
        film.Pause();
        ShowStatus("已暂停");
    }
}

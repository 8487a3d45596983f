namespace Whale.Media.Film;

/// <summary>Opens a film and plays it as soon as it can, with a button that pauses it and a line that says why nothing moves.</summary>
public sealed class FilmControls : Component
{
    public FilmPlayer film;
    public Button playPauseButton;
    public Label statusText;

    protected override void OnCreate()
    {
        playPauseButton.OnClick(PlayOrPause);
        film.Prepared.Add(film.Play);
        film.Started.Add(() => Say("正在播放"));
        film.Ended.Add(() => Say("播放完成"));
        film.Failed.Add(fault => Say(fault.ToText()));
    }

    /// <summary>Wherever the player goes from here, the film isn't heard there.</summary>
    protected override void OnDisable() => film.Stop();

    public void Open(string file)
    {
        film.Prepare(file);
        Say("正在加载视频...");
    }

    /// <summary>While the film plays, its state can be seen without words.</summary>
    public void Say(string status)
    {
        playPauseButton.SetPicture(film.IsPlaying ? Signs.Pause : Signs.Play);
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
        Say("已暂停");
    }
}

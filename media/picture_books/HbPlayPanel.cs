using Whale.Media.Film;

namespace Whale.Media.PictureBooks;

/// <summary>Plays a book's film.</summary>
public sealed class HbPlayPanel : Component
{
    public FilmControls controls;
    public Button exitButton;

    /// <summary>The film itself is a button that pauses it. The other button then appears in its centre and resumes it.</summary>
    public Button pictureButton, goOnButton;

    public Signal OnVideoFinished { get; } = new();

    /// <summary>Raised if the file isn't a complete film.</summary>
    public Signal OnVideoDamaged { get; } = new();

    protected override void OnCreate()
    {
        pictureButton.OnClick(controls.PlayOrPause);
        goOnButton.OnClick(controls.PlayOrPause);
        controls.film.Ended.Add(OnVideoFinished.Raise);
        controls.film.Failed.Add(fault =>
        {
            Log.Warning($"[HbPlayPanel] 视频播放错误: {fault}");
            if (fault == FilmFault.Unreadable) OnVideoDamaged.Raise();
        });
    }

    protected override void OnUpdate() => goOnButton.Node.IsActive = controls.film.IsPaused;
}

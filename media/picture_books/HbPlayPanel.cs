using Whale.Media.Film;

namespace Whale.Media.PictureBooks;

/// <summary>Plays a book's film, and tells how it ends.</summary>
public sealed class HbPlayPanel : Component
{
    public FilmControls controls;
    public Button exitButton;

    /// <summary>The picture, which a touch pauses, and what lies in its middle then.</summary>
    public Button pictureButton, goOnButton;

    public Signal OnVideoFinished { get; } = new();

    /// <summary>The file is no whole film.</summary>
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

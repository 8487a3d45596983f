using Whale.Media.Film;

namespace Whale.Media.PictureBooks;

/// <summary>Plays the film of a picture book.</summary>
public sealed class HbPlayPanel : Component
{
    public FilmControls controls;
    public Button exitButton;

    /// <summary>The film's picture. A tap on it pauses or resumes the film.</summary>
    public Button pictureButton;

    /// <summary>Play button in front of the picture. It is visible while the film is paused.</summary>
    public Button resumeButton;

    /// <summary>Raised at the end of the film.</summary>
    public Signal OnVideoFinished { get; } = new();

    /// <summary>Raised if the video file is damaged or incomplete, or if its format is unknown.</summary>
    public Signal<FilmFault> OnVideoDamaged { get; } = new();

    protected override void OnCreate()
    {
        pictureButton.OnClick(controls.PlayOrPause);
        resumeButton.OnClick(controls.PlayOrPause);
        controls.film.Ended.Add(OnVideoFinished.Raise);
        controls.film.Failed.Add(fault =>
        {
            Log.Warning($"[HbPlayPanel] 视频播放错误: {fault}");
            if (fault is FilmFault.Unreadable or FilmFault.UnreadableWithoutVlc) OnVideoDamaged.Raise(fault);
            else controls.ShowStatus($"播放失败: {fault.ToText()}");
        });
    }

    protected override void OnUpdate() => resumeButton.Node.IsActive = controls.film.IsPaused;
}

using Whale.Media.Film;

namespace Whale.Media.PictureBooks;

/// <summary>Plays a book's film, and tells how it ends.</summary>
public sealed class HbPlayPanel : Component
{
    public FilmControls controls;
    public Button exitButton;

    public Signal OnVideoFinished { get; } = new();

    /// <summary>The file is no whole film.</summary>
    public Signal OnVideoDamaged { get; } = new();

    protected override void OnCreate()
    {
        controls.film.Ended.Add(OnVideoFinished.Raise);
        controls.film.Failed.Add(fault =>
        {
            Log.Warning($"[HbPlayPanel] 视频播放错误: {fault}");
            if (fault == FilmFault.Unreadable) OnVideoDamaged.Raise();
        });
    }
}

using Whale.Media.Film;

namespace Whale.Media.PictureBooks;

/// <summary>Plays a book's film.</summary>
public sealed class HbPlayPanel : Component
{
    public FilmControls controls;
    public Button exitButton;

    public Signal OnExitClicked { get; } = new();
    public Signal OnVideoFinished { get; } = new();

    /// <summary>The file is no whole film.</summary>
    public Signal OnVideoDamaged { get; } = new();

    protected override void OnCreate()
    {
        exitButton.OnClick(OnExitClicked.Raise);
        controls.film.Ended.Add(OnVideoFinished.Raise);
        controls.film.Failed.Add(fault =>
        {
            Log.Warning($"[HbPlayPanel] 视频播放错误: {fault}");
            if (fault == FilmFault.Unreadable) OnVideoDamaged.Raise();
        });
    }

    protected override bool OnBack()
    {
        OnExitClicked.Raise();
        return true;
    }
}

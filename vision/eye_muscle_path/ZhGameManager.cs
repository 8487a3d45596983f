using Whale.Vision.Following;

namespace Whale.Vision.EyeMusclePath;

/// <summary>Starts the music with the first training.</summary>
public sealed class ZhGameManager : PhaseManager
{
    public override void StartGame()
    {
        if (audioManager) audioManager.PlayBackgroundMusic();
        base.StartGame();
    }
}

using Whale.Vision.Following;

namespace Whale.Vision.EyeMusclePath;

/// <summary>Starts the music when the child presses start.</summary>
public sealed class ZhGameManager : PhaseManager
{
    public override void StartGame()
    {
        if (audioManager) audioManager.PlayBackgroundMusic();
        base.StartGame();
    }
}

using Whale.Vision.Following;

namespace Whale.Vision.EyeMusclePath;

/// <summary>Starts the music when the child presses start.</summary>
public sealed class ZhGameManager : PhaseManager
{
    /// <summary>Duration of a training phase in seconds.</summary>
    public float gameTime = 60;

    protected override float TrainingSeconds => gameTime;

    public override void StartGame()
    {
        if (audioManager) audioManager.PlayBackgroundMusic();
        base.StartGame();
    }
}

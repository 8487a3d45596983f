using Whale.Vision.Following;

namespace Whale.Vision.CiliarySweep;

/// <summary>Pauses the music while the player takes a break.</summary>
public sealed class JiGameManager : PhaseManager
{
    /// <summary>Duration of a training phase in seconds.</summary>
    public float gameTime = 60;

    protected override float TrainingSeconds => gameTime;

    /// <summary>
    /// Starts the training, or returns to the start panel if the training has already started. Only the <see cref="JiDebugHelper"/> has a
    /// button for the second case.
    /// </summary>
    public override void StartGame()
    {
        if (CurrentState != GameState.Start)
        {
            ChangeState(GameState.Start);
            return;
        }
        // The exercise itself has all components. The check helps developers who build a scene without one of them.
        var hasAllComponents = uiController && ballMovement && timerSystem;
        if (hasAllComponents) base.StartGame();
        else Log.Error("💥 关键组件缺失，无法开始游戏！");
    }

    public override void ChangeState(GameState next)
    {
        base.ChangeState(next);
        if (!audioManager) return;
        if (next == GameState.Playing) audioManager.PlayBackgroundMusic();
        if (next == GameState.Rest) audioManager.PauseBackgroundMusic();
    }
}

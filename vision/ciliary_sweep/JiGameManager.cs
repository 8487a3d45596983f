using Whale.Vision.Following;

namespace Whale.Vision.CiliarySweep;

/// <summary>Pauses the music while the player takes a break.</summary>
public sealed class JiGameManager : PhaseManager
{
    /// <summary>
    /// Starts the training. If it has already started, this method returns to the start panel instead. Only the debug panels have buttons
    /// that call it then.
    /// </summary>
    public override void StartGame()
    {
        if (CurrentState != GameState.Start)
        {
            ChangeState(GameState.Start);
            return;
        }
        // In the app, no component is missing. Like the debug panels, which only this exercise has, the check is for developers.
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

using Whale.Vision.Following;

namespace Whale.Vision.CiliarySweep;

/// <summary>Lets the music rest with the eyes.</summary>
public sealed class JiGameManager : PhaseManager
{
    /// <summary>In a training or a rest it leads back to the start panel.</summary>
    public override void StartGame()
    {
        if (CurrentState != GameState.Start) ChangeState(GameState.Start);
        else if (uiController && ballMovement && timerSystem) base.StartGame();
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

using Whale.Vision.Following;

namespace Whale.Vision.EyeMusclePath;

/// <summary>Lets the back key leave the start panel at its second press only.</summary>
public sealed class ZhGameManager : PhaseManager
{
    /// <summary>Seconds within which the second press has to come.</summary>
    public float doubleBackPressTime = 2;

    double lastBackPressTime = double.NegativeInfinity;

    public override void StartGame()
    {
        if (audioManager) audioManager.PlayBackgroundMusic();
        base.StartGame();
    }

    protected override void LeaveStartPanel()
    {
        if (Time.Now - lastBackPressTime < doubleBackPressTime) base.LeaveStartPanel();
        else Log.Info("再次按返回键退出应用");
        lastBackPressTime = Time.Now;
    }
}

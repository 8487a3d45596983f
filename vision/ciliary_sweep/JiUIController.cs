using Whale.Vision.Following;

namespace Whale.Vision.CiliarySweep;

/// <summary>Shows the remaining seconds.</summary>
public sealed class JiUIController : PhasePanels
{
    public override void UpdateGameTimer(int seconds) => gameTimerText.Text = $"{seconds}s";
    public override void UpdateRestTimer(int seconds) => restTimerText.Text = $"{seconds}s";
}

using Whale.Vision.Following;

namespace Whale.Vision.CiliarySweep;

public sealed class JiUIController : PhasePanels
{
    public override void UpdateGameTimer(int seconds) => gameTimerText.SetText($"{seconds}s");
    public override void UpdateRestTimer(int seconds) => restTimerText.SetText($"{seconds}s");
}

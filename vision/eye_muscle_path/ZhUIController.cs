using Whale.Vision.Following;

namespace Whale.Vision.EyeMusclePath;

/// <summary>Shows the remaining seconds within a sentence.</summary>
public sealed class ZhUIController : PhasePanels
{
    public override void UpdateGameTimer(int seconds) => gameTimerText.Text = $"训练时间：{seconds:00}秒";
    public override void UpdateRestTimer(int seconds) => restTimerText.Text = $"距离下次训练：{seconds:00}秒";
}

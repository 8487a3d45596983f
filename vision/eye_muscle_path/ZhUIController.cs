using Whale.Vision.Following;

namespace Whale.Vision.EyeMusclePath;

/// <summary>Shows the remaining seconds within a sentence.</summary>
public sealed class ZhUIController : PhasePanels
{
    // Texts for the training and for the rest. {0} stands for the seconds, and :00 for two digits.
    public string gameTimerFormat = "训练时间：{0:00}秒";
    public string restTimerFormat = "距离下次训练：{0:00}秒";

    public override void UpdateGameTimer(int seconds) => gameTimerText.Text = string.Format(gameTimerFormat, seconds);
    public override void UpdateRestTimer(int seconds) => restTimerText.Text = string.Format(restTimerFormat, seconds);
}

using Whale.Vision.Following;

namespace Whale.Vision.ZongheJirouXunlian;

/// <summary>Shows the remaining seconds, in yellow for the last ten and in red for the last five.</summary>
public sealed class ZhUIController : PhasePanels
{
    public override void UpdateGameTimer(int seconds) => ShowSeconds(gameTimerText, seconds);
    public override void UpdateRestTimer(int seconds) => ShowSeconds(restTimerText, seconds);

    static void ShowSeconds(Label? text, int seconds)
    {
        if (!text) return;
        text.Text = $"{seconds}s";
        text.Tint = seconds switch
        {
            <= 5 => Theme.Red,
            <= 10 => Theme.Yellow,
            _ => Theme.White,
        };
    }
}

using Whale.Vision.Following;

namespace Whale.Vision.ZongheJirouXunlian;

/// <summary>Colours the seconds when few are left.</summary>
public sealed class ZhUIController : PhasePanels
{
    public override void UpdateGameTimer(int seconds) => Update(gameTimerText, seconds);
    public override void UpdateRestTimer(int seconds) => Update(restTimerText, seconds);

    static void Update(Label? text, int seconds)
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

using Whale.Vision.Following;

namespace Whale.Vision.ZongheJirouXunlian;

/// <summary>Shows the remaining seconds, with other colours for the last ten and the last five.</summary>
public sealed class ZhUIController : PhasePanels
{
    public Color normalColor = Theme.White;

    /// <summary>Colour for the last ten seconds.</summary>
    public Color warningColor = Theme.Yellow;

    /// <summary>Colour for the last five seconds.</summary>
    public Color dangerColor = Theme.Red;

    public override void UpdateGameTimer(int seconds) => ShowSeconds(gameTimerText, seconds);
    public override void UpdateRestTimer(int seconds) => ShowSeconds(restTimerText, seconds);

    void ShowSeconds(Label? text, int seconds)
    {
        if (!text) return;
        text.Text = $"{seconds}s";
        text.Tint = seconds switch
        {
            <= 5 => dangerColor,
            <= 10 => warningColor,
            _ => normalColor,
        };
    }
}

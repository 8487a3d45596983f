namespace Whale.Vision.FlipperLens;

/// <summary>How many answers were right, and how good that is.</summary>
public sealed class FzeStatisticsPanel : Component
{
    public Label? correctCountText, wrongCountText, perMinuteText, resultText;
    public Button? restartButton, backButton;

    protected override void OnStart()
    {
        restartButton.OnClick(() => FzeGameManager.Instance?.ShowGamePanel());
        backButton.OnClick(() => FzeGameManager.Instance?.ShowInstructionPanel());
    }

    /// <param name="duration">Seconds.</param>
    public void SetGameData(int correct, int wrong, float duration)
    {
        var perMinute = duration > 0 ? correct / (duration / 60) : 0;
        correctCountText.SetText($"正确数: {correct}");
        wrongCountText.SetText($"错误数: {wrong}");
        perMinuteText.SetText($"每分钟通过数: {perMinute:F1}");
        resultText.SetText(perMinute switch
        {
            >= 24 => "优秀！已达标！",
            >= 20 => "良好！接近达标！",
            >= 15 => "合格，继续加油！",
            _ => "需加强训练",
        });
    }
}

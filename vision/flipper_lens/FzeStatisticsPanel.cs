namespace Whale.Vision.FlipperLens;

/// <summary>How many answers were right, and how good that is.</summary>
public sealed class FzeStatisticsPanel : Component
{
    /// <summary>Who taps without looking has three wrong answers for each right one.</summary>
    const float WrongPerLuck = 3;

    /// <summary>Right answers a minute.</summary>
    const float Passed = 15;

    public Label correctCountText, wrongCountText, perMinuteText, resultText;

    /// <summary>For who has read an E.</summary>
    public Picture praise;

    /// <summary>Tells whether it was good enough.</summary>
    /// <param name="duration">Seconds.</param>
    public bool SetGameData(int correct, int wrong, float duration)
    {
        var perMinute = MathF.Max(0, correct - wrong / WrongPerLuck) / (duration / 60);
        praise.Node.IsActive = correct > 0;
        correctCountText.SetText($"正确数: {correct}");
        wrongCountText.SetText($"错误数: {wrong}");
        perMinuteText.SetText($"每分钟通过数: {perMinute:F1}");
        resultText.SetText(perMinute switch
        {
            >= 24 => "优秀！已达标！",
            >= 20 => "良好！接近达标！",
            >= Passed => "合格，继续加油！",
            _ => "需加强训练",
        });
        return perMinute >= Passed;
    }
}

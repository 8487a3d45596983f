namespace Whale.Vision.FlipperLens;

/// <summary>Shows the number of right and wrong answers, and rates the result.</summary>
public sealed class FzeStatisticsPanel : Component
{
    /// <summary>A child who guesses gives on average this many wrong answers for each right one.</summary>
    const float WrongPerLuckyAnswer = 3;

    /// <summary>
    /// Correct answers per minute needed to pass. A child who has passed can still be below the <see cref="StandardRate"/>.
    /// </summary>
    const float PassingRate = 15;

    /// <summary>Correct answers per minute at which the child reaches the standard.</summary>
    const float StandardRate = 24;

    public Label correctCountText, wrongCountText, perMinuteText, resultText;

    /// <summary>Picture that praises the child. It is shown if at least one answer was right.</summary>
    public Picture praise;

    /// <summary>Shows the result, and returns whether the child has passed.</summary>
    /// <param name="duration">Duration of the game in seconds.</param>
    public bool SetGameData(int correct, int wrong, float duration)
    {
        // Right answers that were only guessed don't count.
        var luckyAnswers = wrong / WrongPerLuckyAnswer;
        var minutes = duration / 60;
        var perMinute = MathF.Max(0, correct - luckyAnswers) / minutes;

        praise.Node.IsActive = correct > 0;
        correctCountText.Text = $"正确数: {correct}";
        wrongCountText.Text = $"错误数: {wrong}";
        perMinuteText.Text = $"每分钟通过数: {perMinute:F1}";
        resultText.Text = perMinute switch
        {
            >= StandardRate => "优秀！已达标！",
            >= 20 => "良好！接近达标！",
            >= PassingRate => "合格，继续加油！",
            _ => "需加强训练",
        };
        return perMinute >= PassingRate;
    }
}

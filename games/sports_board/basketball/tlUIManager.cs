namespace Whale.SportsBoard.Basketball;

/// <summary>Shows the counters, the praise for a streak of baskets, and the result.</summary>
public sealed class tlUIManager : Component
{
    public Label scoreText;
    public Label ballCountText;
    public Label comboText;

    /// <summary>Shrinks with the time on the clock.</summary>
    public Bar timerBar;

    public Glow screenGlow;

    public Label resultGradeText;
    public Label resultScoreText;
    public Label resultMissedText;
    public Label resultComboText;

    /// <summary>Balls on the result page: a bright one for each basket, and a pale one for each miss.</summary>
    public Node resultBalls;

    public void UpdateCounts(int score, int remaining, int total)
    {
        scoreText.Text = $"{score}";
        ballCountText.Text = $"剩余：{remaining}/{total}";
    }

    public void ShowComboEffect(int combo)
    {
        HideComboEffect();
        comboText.Text = combo switch
        {
            >= 10 => "LEGENDARY!",
            >= 5 => "AMAZING!",
            >= 3 => "GREAT!",
            _ => "GOOD!",
        };
        comboText.Node.Show();
        comboText.Node.UniformScale = 0.5f;
        comboText.ScaleTo(1.2f, 0.3f)
            .ThenStart(comboText.ScaleTo(1, 0.2f))
            .ThenStart(comboText.FadeTo(0, 0.3f).Delay(0.8f));

        if (combo < 3) return;
        screenGlow.Node.Show();
        screenGlow.FadeTo(0.3f, 0.75f).Ease(Ease.InOut).PingPong();
    }

    public void HideComboEffect()
    {
        ReadOnlySpan<Drawable> effects = [comboText, screenGlow];
        foreach (var effect in effects)
        {
            effect.StopTweens();
            effect.Node.Hide();
        }
        // Prepares the next effect: its text is visible at first and fades out, while its glow is invisible at first and fades in.
        comboText.Node.GetOrAdd<FadeGroup>().Alpha = 1;
        screenGlow.Node.GetOrAdd<FadeGroup>().Alpha = 0;
    }

    public void ShowResult(int scored, int missed, int total, string grade, int maxCombo)
    {
        foreach (var oldBall in resultBalls.Children) oldBall.Destroy();
        for (var i = 0; i < total; i++)
        {
            var isBasket = i < scored;
            resultBalls.AddElement(Picture(Props.Ball, 76)).Tint = Color.White.WithAlpha(isBasket ? 1 : 0.2f);
        }
        resultGradeText.Text = grade;
        resultScoreText.Text = $"进球：{scored}/{total}";
        resultMissedText.Text = $"失手：{missed}";
        resultComboText.Text = $"最高连击：{maxCombo}";
    }
}

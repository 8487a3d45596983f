namespace Whale.Runners.HeroDash;

/// <summary>After the first crash of a run it offers for a few seconds to go on. Then it tells how far the hero came.</summary>
public sealed class xqcGameOverMenu : Component
{
    const float OfferSeconds = 4;

    public xqcMainGameManager game;
    public Node continueBlock, defaultBlock;
    public Button continueButton, tryAgainButton;
    public Label countdownText, retryScoreText, oldScoreText;

    bool couldHaveContinuedAlready, isNewRecord;
    float countdown;

    protected override void OnStart()
    {
        continueButton.OnClick(Continue);
        tryAgainButton.OnClick(game.StartGame);
    }

    /// <summary>For a new run.</summary>
    public void ResetOffer() => (couldHaveContinuedAlready, isNewRecord, countdown) = (false, false, 0);

    public void Init(float playerScore, float playerHighscore)
    {
        isNewRecord |= MathF.Floor(playerScore) > playerHighscore;
        retryScoreText.Text = $"跑了 {xqcMainGameManager.Written(playerScore)}";
        oldScoreText.Text = isNewRecord ? "新纪录！" : $"最远 {xqcMainGameManager.Written(playerHighscore)}";
        if (couldHaveContinuedAlready) SwitchToDefault();
        else OfferContinue();
    }

    void OfferContinue()
    {
        (couldHaveContinuedAlready, countdown) = (true, OfferSeconds);
        continueBlock.Open(back: SwitchToDefault);
    }

    void Continue()
    {
        countdown = 0;
        game.Continue();
    }

    void SwitchToDefault()
    {
        countdown = 0;
        defaultBlock.Open(back: game.RestartGame);
        if (!isNewRecord) return;
        Celebrate();
        Sound.Play(Sounds.Win);
    }

    protected override void OnUpdate()
    {
        if (countdown == 0) return;
        countdown = MathF.Max(0, countdown - Time.Delta);
        countdownText.Text = $"{MathF.Floor(countdown)}";
        if (countdown == 0) SwitchToDefault();
    }
}

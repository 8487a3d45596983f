namespace Whale.Shooters.Crosshair;

/// <summary>Rounds of a minute and a half. All that flies is below its node.</summary>
public sealed class PsGameManager : Game
{
    const float RoundSeconds = 90;

    public Node overPanel;
    public Label finalScoreText;
    public Clock clock;
    public PsPlaneSpawner planeSpawner;
    public PsScoreManager scoreManager;
    public PsCrosshair crosshair;

    protected override void Prepare()
    {
        SetGameComponentsActive(false);
        foreach (var thing in Node.Children) thing.Destroy();
        scoreManager.ResetScore();
    }

    protected override void Begin()
    {
        SetGameComponentsActive(true);
        clock.Begin(RoundSeconds, EndRound);
    }

    void EndRound()
    {
        SetGameComponentsActive(false);
        finalScoreText.Text = $"{scoreManager.currentScore}";
        if (scoreManager.currentScore > 0) Win(overPanel);
        else Lose(overPanel);
    }

    void SetGameComponentsActive(bool isActive) => (planeSpawner.IsEnabled, crosshair.Node.IsActive) = (isActive, isActive);
}

namespace Whale.Shooters.Crosshair;

/// <summary>Rounds of a minute and a half. All that flies is below its node.</summary>
public sealed class PsGameManager : Component
{
    const float RoundSeconds = 90;

    public Node startGamePanel, gameplayPanel, overPanel;
    public Button startGameButton, againButton;
    public Label finalScoreText;
    public Clock clock;
    public PsPlaneSpawner planeSpawner;
    public PsScoreManager scoreManager;
    public PsCrosshair crosshair;

    protected override void OnStart()
    {
        startGameButton.OnClick(StartGame);
        againButton.OnClick(StartGame);
        SetGameComponentsActive(false);
    }

    void StartGame()
    {
        ClearAllPlanes();
        gameplayPanel.Open(back: ShowStartPanel);
        scoreManager.ResetScore();
        SetGameComponentsActive(true);
        clock.Begin(RoundSeconds, End);
    }

    void End()
    {
        SetGameComponentsActive(false);
        Sound.Play(Sounds.Win);
        if (scoreManager.currentScore > 0) Celebrate();
        finalScoreText.SetText($"{scoreManager.currentScore}");
        overPanel.Open(back: ShowStartPanel);
    }

    void ShowStartPanel()
    {
        SetGameComponentsActive(false);
        ClearAllPlanes();
        startGamePanel.Open();
    }

    void SetGameComponentsActive(bool isActive) => (planeSpawner.IsEnabled, crosshair.Node.IsActive) = (isActive, isActive);

    void ClearAllPlanes()
    {
        foreach (var thing in Node.Children) thing.Destroy();
    }
}

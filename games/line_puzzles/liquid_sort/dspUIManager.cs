namespace Whale.LinePuzzles.LiquidSort;

/// <summary>The pages of the game and its buttons.</summary>
public sealed class dspUIManager : Component
{
    static readonly string[] Toasts = ["真棒！", "好厉害！", "分得真清楚！", "太聪明了！"];

    public dspLevelManager levelManager;
    public Node startPanel, gamePanel, levelCompletePanel, modeCompletePanel;

    /// <summary>One for each mode.</summary>
    public LevelPacks packs;

    public Label levelText, tutorialText, toastText;
    public Button startButton, undoButton, restartButton, skipButton, againButton, continueButton, menuButton;

    protected override void OnStart()
    {
        startButton.OnClick(ShowModes);
        undoButton.OnClick(levelManager.OnClickUndo);
        restartButton.OnClick(Restart);
        againButton.OnClick(Restart);
        continueButton.OnClick(LoadNextLevel);
        menuButton.OnClick(ShowModes);
        skipButton.OnClick(() =>
        {
            Keep(stars: 1);
            LoadNextLevel();
        });
    }

    void ShowModes()
    {
        levelManager.CleanupResources();
        packs.Open(back: () => startPanel.Open());
    }

    void ShowLevels()
    {
        levelManager.CleanupResources();
        packs.Open((int)levelManager.GameMode);
    }

    public void ShowLevel(GameMode mode, int no)
    {
        gamePanel.Open(ShowLevels);
        levelText.Text = $" 等级\n {no}";
        tutorialText.Node.IsActive = mode == GameMode.Easy && no == 1;
    }

    public void Keep(int stars) => packs.Win((int)levelManager.GameMode, levelManager.No, stars);

    public void SuggestUndo() => undoButton.Pop(1.2f).Repeat(6);

    public void ShowLevelComplete()
    {
        toastText.Text = Random.Pick(Toasts);
        levelCompletePanel.Open(ShowLevels);
    }

    void Restart() => levelManager.Initialize(levelManager.GameMode, levelManager.No);

    void LoadNextLevel()
    {
        if (levelManager.No < Level.Count) levelManager.Initialize(levelManager.GameMode, levelManager.No + 1);
        else modeCompletePanel.Open(ShowModes);
    }
}

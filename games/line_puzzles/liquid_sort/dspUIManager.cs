namespace Whale.LinePuzzles.LiquidSort;

/// <summary>The pages of the game and its buttons.</summary>
public sealed class dspUIManager : Component
{
    static readonly string[] Toasts = ["真棒！", "好厉害！", "分得真清楚！", "太聪明了！"];

    public dspLevelManager levelManager;
    public Node startPanel, gamePanel, levelCompletePanel, modeCompletePanel;

    /// <summary>For each mode its page, its levels and the button that leads there.</summary>
    public Node[] levelsPanels = [];
    public Levels[] levels = [];
    public Button[] modeButtons = [];

    public Label levelText, tutorialText, toastText;
    public Button undoButton, restartButton, skipButton, againButton, continueButton, menuButton;

    protected override void OnStart()
    {
        for (var i = 0; i < modeButtons.Length; i++)
        {
            var mode = (GameMode)i;
            modeButtons[i].OnClick(() => ShowLevelsPanel(mode));
        }
        undoButton.OnClick(levelManager.OnClickUndo);
        restartButton.OnClick(Restart);
        againButton.OnClick(Restart);
        continueButton.OnClick(LoadNextLevel);
        menuButton.OnClick(ShowMainMenu);
        skipButton.OnClick(() =>
        {
            Keep(stars: 1);
            LoadNextLevel();
        });
    }

    void ShowMainMenu()
    {
        levelManager.CleanupResources();
        startPanel.Open();
    }

    void ShowLevelsPanel(GameMode mode)
    {
        levelManager.CleanupResources();
        levelsPanels[(int)mode].Open(ShowMainMenu);
    }

    void ShowLevels() => ShowLevelsPanel(levelManager.GameMode);

    public void ShowLevel(GameMode mode, int no)
    {
        gamePanel.Open(ShowLevels);
        levelText.Text = $" 等级\n {no}";
        tutorialText.Node.IsActive = mode == GameMode.Easy && no == 1;
    }

    public void Keep(int stars) => levels[(int)levelManager.GameMode].Win(levelManager.No, stars);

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
        else modeCompletePanel.Open(ShowMainMenu);
    }
}

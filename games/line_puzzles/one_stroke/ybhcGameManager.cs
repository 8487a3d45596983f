namespace Whale.LinePuzzles.OneStroke;

/// <summary>Leads through the packs and their levels, and keeps how many hints are left.</summary>
public sealed class ybhcGameManager : Component
{
    public static readonly string[] PackNames = ["初级", "中级", "高级", "专家级"];

    public ybhcOneLineGameplayControl gameplay;
    public Node startPanel, gamePanel, popupHint, popupWin;
    public LevelPacks packs;
    public Label levelText, hintText;
    public Button startButton, restartButton, hintButton, useHintButton, cancelButton, againButton, nextButton;

    int currentPack, currentLevel;

    /// <summary>The child has so many for all levels together.</summary>
    public int hintCount
    {
        get => Settings.GetInt("HintCount", 20);
        private set
        {
            Settings.Set("HintCount", value);
            Settings.Save();
        }
    }

    protected override void OnStart()
    {
        gameplay.won = ShowWin;
        startButton.OnClick(ShowPacks);
        restartButton.OnClick(Restart);
        againButton.OnClick(Restart);
        nextButton.OnClick(() => StartLevel(currentPack, currentLevel + 1));
        hintButton.OnClick(ShowHintPopup);
        cancelButton.OnClick(ShowGame);
        useHintButton.OnClick(UseHint);
    }

    void ShowPacks() => packs.Open(back: () => startPanel.Open());

    void ShowLevels()
    {
        gameplay.Clear();
        packs.Open(currentPack);
    }

    public void StartLevel(int pack, int level)
    {
        (currentPack, currentLevel) = (pack, level);
        levelText.Text = $"{PackNames[pack]} {level}";
        ShowGame();
        gameplay.StartNewGame(Level.Make(pack, level), isFirst: (pack, level) == (0, 1));
    }

    void Restart() => StartLevel(currentPack, currentLevel);
    void ShowGame() => gamePanel.Open(ShowLevels);

    void ShowHintPopup()
    {
        hintText.Text = $"{hintCount}";
        useHintButton.IsInteractable = hintCount > 0;
        popupHint.Open(ShowGame);
    }

    void UseHint()
    {
        hintCount--;
        ShowGame();
        gameplay.Hint();
    }

    /// <summary>Who finds the way alone gets the most stars.</summary>
    void ShowWin()
    {
        packs.Win(currentPack, currentLevel, Math.Max(1, Kit.Levels.MostStars - gameplay.hintCount));
        nextButton.Node.IsActive = currentLevel < Level.Count;
        popupWin.Open(ShowLevels);
    }
}

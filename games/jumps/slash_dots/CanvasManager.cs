namespace Whale.Jumps.SlashDots;

/// <summary>Leads from level to level.</summary>
public sealed class CanvasManager : Component
{
    public GameManager gameManager;
    public Node startPanel, gamePanel;
    public Button buttonStart, buttonNextLevel, buttonLastLevel;
    public Label levelText;

    Util Progress => new(Settings);

    protected override void OnStart()
    {
        buttonStart.OnClick(() =>
        {
            gamePanel.Open(back: ShowStart);
            ReplayCurrentLevel();
        });
        buttonLastLevel.OnClick(() => ChangeLevel(-1));
        buttonNextLevel.OnClick(PlayNextLevel);
    }

    public void ReplayCurrentLevel() => PlayLevel(Progress.LastLevelPlayed);
    public void PlayNextLevel() => ChangeLevel(1);

    void ShowStart()
    {
        gameManager.Clear();
        startPanel.Open();
    }

    void ChangeLevel(int step)
    {
        Progress.CountGameOver = 0;
        PlayLevel(Math.Clamp(Progress.LastLevelPlayed + step, 1, Level.maxLevel));
    }

    void PlayLevel(int level)
    {
        Progress.LastLevelPlayed = level;
        levelText.Text = $"Level {level} / {Level.maxLevel}";
        levelText.Pop();
        SetButtonActive(buttonLastLevel, level > 1);
        SetButtonActive(buttonNextLevel, level < Progress.LevelUnlocked);
        gameManager.CreateGame(level);
    }

    static void SetButtonActive(Button button, bool isActive)
    {
        var group = button.Node.GetOrAdd<Group>();
        (group.Alpha, group.IsInteractable, group.CatchesPointer) = (isActive ? 1 : 0, isActive, isActive);
    }
}

namespace Whale.Shooters.Archer;

/// <summary>Runs one level after another until an arrow hits the archer. All balloons and arrows are children of this node.</summary>
public sealed class BwGameManager : Game
{
    const int WinBonus = 100;

    /// <summary>Seconds between a won level and the next one.</summary>
    const float WinPause = 1.5f;

    public Node losePanel;
    public Label levelText, scoreText, winText, finalText;
    public BwPlayer player;
    public BwLevelManager levels;

    int currentLevel, totalScore;

    /// <summary>Whether a level is running. At other times, nobody moves or shoots.</summary>
    public bool IsLevelOn { get; private set; }

    protected override void ResetRound()
    {
        StopLevel();
        foreach (var node in Node.Children) node.Destroy();
        player.ResetPlayer();
        (currentLevel, totalScore) = (0, 0);
        AddScore(0);
    }

    protected override void Begin() => NextLevel();

    void NextLevel()
    {
        IsLevelOn = true;
        levelText.Text = $"关卡: {++currentLevel}";
        winText.Text = "";
        levels.StartLevel(currentLevel);
    }

    void StopLevel()
    {
        IsLevelOn = false;
        levels.StopLevel();
    }

    public void AddScore(int points) => scoreText.Text = $"分数: {totalScore += points}";

    /// <summary>Ends a won level. The enemies' arrows vanish, because the archer can't move now and couldn't dodge them.</summary>
    public void LevelWin()
    {
        if (!IsLevelOn) return;
        StopLevel();
        foreach (var arrow in Node.GetAllInChildren<BwArrow>()) arrow.Vanish();
        AddScore(WinBonus * currentLevel);
        winText.Text = $"第{currentLevel}关过啦！ +{WinBonus * currentLevel}";
        winText.PunchScale(1.3f);
        Sound.Play(Sounds.Win);
        Celebrate();
        After(WinPause, NextLevel);
    }

    public void GameLose()
    {
        finalText.Text = $"到了第{currentLevel}关，得了{totalScore}分";
        if (!IsPlaying) return;
        LoseUnlessRecord(losePanel, victim: player);
        StopLevel();
    }
}

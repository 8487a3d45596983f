namespace Whale.Shooters.Archer;

/// <summary>Runs one level after another until an arrow hits the archer. All balloons and arrows are children of this node.</summary>
public sealed class BwGameManager : Game
{
    /// <summary>Points for a won level, multiplied by the number of the level.</summary>
    const int WinBonus = 100;

    /// <summary>Seconds between a won level and the next one.</summary>
    const float WinPause = 1.5f;

    public Node losePanel;
    public Label levelText, scoreText, winText, finalText;
    public BwPlayer player;
    public BwLevelManager levels;

    int currentLevel;
    int totalScore;

    /// <summary>Whether a level is running. At other times, nobody moves or shoots.</summary>
    public bool IsLevelOn { get; private set; }

    protected override void ResetRound()
    {
        StopLevel();
        foreach (var node in Node.Children) node.Destroy();
        player.ResetPlayer();
        currentLevel = 0;
        totalScore = 0;
        ShowScore();
    }

    void StopLevel()
    {
        IsLevelOn = false;
        levels.StopLevel();
    }

    void ShowScore() => scoreText.Text = $"分数: {totalScore}";

    protected override void Begin() => NextLevel();

    void NextLevel()
    {
        IsLevelOn = true;
        currentLevel++;
        levelText.Text = $"关卡: {currentLevel}";
        winText.Text = "";
        levels.StartLevel(currentLevel);
    }

    /// <summary>Adds points, also after the end of the round: an arrow that was still flying then may hit a balloon.</summary>
    public void AddScore(int points)
    {
        totalScore += points;
        ShowScore();
        ShowResult();
    }

    /// <summary>Ends a won level. The enemies' arrows vanish, because the archer can't move now and couldn't dodge them.</summary>
    public void LevelWin()
    {
        if (!IsLevelOn) return;
        StopLevel();
        foreach (var arrow in Node.GetAllInChildren<BwArrow>()) arrow.Vanish();
        var bonus = WinBonus * currentLevel;
        AddScore(bonus);
        winText.Text = $"第{currentLevel}关过啦！ +{bonus}";
        winText.PunchScale(1.3f);
        Sound.Play(Sounds.Win);
        Celebrate();
        After(WinPause, NextLevel);
    }

    public void GameLose()
    {
        ShowResult();
        Lose(losePanel, closeUpOf: player);
        StopLevel();
    }

    void ShowResult() => finalText.Text = $"到了第{currentLevel}关，得了{totalScore}分";
}

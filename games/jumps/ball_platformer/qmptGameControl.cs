namespace Whale.Jumps.BallPlatformer;

/// <summary>Leads from level to level. A level ends as won or lost, whichever comes first.</summary>
public sealed class qmptGameControl : Component
{
    /// <summary>Seconds in which the end is seen before the panel covers it.</summary>
    const float HandOver = 0.8f;

    public Levels levels;
    public Follower cameraFollow;
    public Node startPanel, mainMenu, gameUI, winUI, loseUI;
    public Button playButton, leftButton, rightButton, jumpButton, continueButton, menuButton, restartButton;
    public Label Text_LevelNum;

    qmptLevel? m_CurrentLevel;
    int levelNumber;
    bool isOver;

    public qmptPlayer Ball => m_CurrentLevel!.Ball;

    protected override void OnStart()
    {
        playButton.OnClick(BackToMenu);
        continueButton.OnClick(() => StartLevel(levelNumber % qmptContents.m_Levels.Count + 1));
        restartButton.OnClick(() => StartLevel(levelNumber));
        menuButton.OnClick(BackToMenu);
    }

    void BackToMenu()
    {
        ClearLevel();
        mainMenu.Open(back: () => startPanel.Open());
    }

    void ClearLevel()
    {
        CancelAll();
        if (m_CurrentLevel) m_CurrentLevel.Node.Destroy();
    }

    public void StartLevel(int number)
    {
        ClearLevel();
        (levelNumber, isOver) = (number, false);
        var map = qmptContents.m_Levels[number - 1];
        m_CurrentLevel = Node.AddChild("Level").Add(new qmptLevel { Map = map, Game = this });
        (cameraFollow.Room, cameraFollow.Target) = (Rect.Around(default, new(map.Width, map.Height)), Ball.Node);
        Text_LevelNum.SetText($"Level {number}");
        gameUI.Open(back: BackToMenu);
    }

    public void HandleWin()
    {
        if (isOver) return;
        levels.Win(levelNumber, 3);
        Sound.Play(Sounds.Win);
        Celebrate();
        End(winUI);
    }

    public void HandleLose()
    {
        if (isOver) return;
        Sound.Play(Sounds.Lose);
        End(loseUI);
    }

    void End(Node panel)
    {
        isOver = true;
        After(HandOver, () => panel.Open(back: BackToMenu));
    }
}

namespace Whale.Jumps.BallPlatformer;

/// <summary>A round is a level. It ends as won or lost, whichever comes first.</summary>
public sealed class qmptGameControl : Game
{
    public Levels levels;
    public Follower cameraFollow;
    public Node winUI, loseUI;
    public Button leftButton, rightButton, jumpButton;
    public Label Text_LevelNum;

    qmptLevel? m_CurrentLevel;

    public qmptPlayer Ball => m_CurrentLevel!.Ball;

    protected override void Prepare()
    {
        if (m_CurrentLevel) m_CurrentLevel.Node.Destroy();
    }

    protected override void Begin()
    {
        var map = qmptContents.m_Levels[levels.Current - 1];
        m_CurrentLevel = Node.AddChild("Level").Add(new qmptLevel { Map = map, Game = this });
        (cameraFollow.Room, cameraFollow.Target) = (Rect.Around(default, new(map.Width, map.Height)), Ball.Node);
        Text_LevelNum.SetText($"Level {levels.Current}");
    }

    /// <summary>After the last level comes the first.</summary>
    public void Continue() => levels.Play(levels.Current % qmptContents.m_Levels.Count + 1);

    public void HandleWin()
    {
        if (Win(winUI)) levels.Win();
    }

    public void HandleLose() => Lose(loseUI);
}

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
        if (levels.Current == 1) Run(ShowWay(map));
    }

    /// <summary>A hand presses where the ball should go, until it is on the first step: who has only a mouse can't hold one button and press another.</summary>
    IEnumerator<Wait> ShowWay(Level map)
    {
        var ground = map.Find(Level.Start).Single().Y;
        var step = m_CurrentLevel!.Node.AddChild("Way");
        step.Position2D = map.PlaceOf(map.Find(Level.Soil).First(cell => cell.Y == ground)) + new Vector2(0, 2.4f);
        var hand = PointAt(step, isTime: () => true);
        yield return Wait.While(() => Ball.Node.Position2D.X < step.Position2D.X);
        hand.Destroy();
    }

    public void HandleWin()
    {
        if (Win(winUI)) levels.Win();
    }

    public void HandleLose() => Lose(loseUI);
}

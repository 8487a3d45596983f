namespace Whale.Jumps.BallPlatformer;

/// <summary>A round is a level. It ends as won or lost, whichever comes first.</summary>
public sealed class qmptGameControl : Game
{
    public Levels levels;
    public Follower cameraFollow;
    public Node winUI, loseUI;
    public Button leftButton, rightButton, jumpButton;
    public Label Text_LevelNum;

    /// <summary>Points of the screen around what was lost: both banks of the water.</summary>
    static readonly Vector2 ViewSize = new(600, 380);

    qmptLevel? m_CurrentLevel;

    public qmptPlayer Ball => m_CurrentLevel!.Ball;

    protected override void ResetRound()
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

    /// <summary>A hand taps the first step until the ball is there: who has only a mouse can't hold one button and press another.</summary>
    protected override void OnUpdate()
    {
        if (IsPlaying && Ball.Node.Position2D.X + qmptPlayer.Radius < m_CurrentLevel!.FirstStep.Position2D.X) Guide(m_CurrentLevel.FirstStep);
    }

    public void HandleWin()
    {
        if (Win(winUI)) levels.Win();
    }

    /// <param name="victim">Has burst, or fallen into the water.</param>
    public void HandleLose(Entity victim) => LoseUnlessRecord(loseUI, victim: victim, viewSize: ViewSize);
}

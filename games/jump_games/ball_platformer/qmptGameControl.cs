namespace Whale.Jumps.BallPlatformer;

/// <summary>Plays one level per round.</summary>
public sealed class qmptGameControl : Game
{
    public Levels levels;
    public CameraFollower cameraFollow;
    public Node winUI, loseUI;
    public Joystick joystick;
    public Button jumpButton;
    public Label Text_LevelNum;

    /// <summary>
    /// Size of the screenshot that shows why the level was lost, in screen points. It is wide enough for both banks of the water, and tall
    /// enough for a bomb and the ball above it.
    /// </summary>
    static readonly Vector2 ViewSize = new(760, 480);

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
        cameraFollow.Limits = Rect.Around(default, new(map.Width, map.Height));
        cameraFollow.Target = Ball.Node;
        Text_LevelNum.Text = $"Level {levels.Current}";
    }

    /// <summary>Points the guide hand at the first ledge that the ball has to jump onto, until the ball gets there.</summary>
    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        var firstLedge = m_CurrentLevel!.FirstLedge;
        if (!firstLedge) return;
        var ballRightX = Ball.Node.Position2D.X + qmptPlayer.Radius;
        if (ballRightX < firstLedge.Position2D.X) ShowGuideHand(firstLedge);
    }

    public void HandleWin()
    {
        if (!IsPlaying) return;
        Win(winUI);
        levels.SaveWin();
    }

    /// <param name="victim">The lost ball or the exploded bomb. The result page shows a screenshot of it.</param>
    public void HandleLose(Entity victim) => Lose(loseUI, closeUpOf: victim, closeUpSize: ViewSize);
}

namespace Whale.Jumps.BallPlatformer;

/// <summary>Plays one level per round.</summary>
public sealed class qmptGameControl : Game
{
    /// <summary>
    /// Size of the screenshot that shows why the level was lost, in screen points. It is wide enough for both banks of the water, and tall
    /// enough for a bomb and the ball above it.
    /// </summary>
    static readonly Vector2 ViewSize = new(760, 480);

    // ---- The ball ----

    /// <summary>
    /// A force, not a speed. It rolls the ball while the child steers. With a larger force, the ball starts and stops faster, but its top
    /// speed stays the same.
    /// </summary>
    public float m_MoveSpeed = 50;

    /// <summary>
    /// A speed, not a force: the upward speed at the start of a jump, in units per second. Below 9, some levels can't be won.
    /// </summary>
    public float m_JumpForce = 10;

    /// <summary>Speed on a vine, in units per second.</summary>
    public float m_ClimbSpeed = 4;

    /// <summary>The ball is audible only if it rolls faster than this.</summary>
    public float m_RollSoundThreshold = 0.5f;

    // ---- Power-ups ----

    /// <summary>Seconds for which the effect of a power-up lasts.</summary>
    public float powerUpDuration = 8;

    /// <summary>Additional <see cref="m_MoveSpeed"/> while a speed power-up lasts.</summary>
    public float speedBoost = 25;

    /// <summary>Additional <see cref="m_JumpForce"/> while a jump power-up lasts.</summary>
    public float jumpBoost = 3;

    // ---- Other objects in the levels ----

    /// <summary>
    /// Upward speed of the ball when it leaves a spring, in units per second. Below 13, the ball can't reach the ledges above the springs.
    /// </summary>
    public float m_BounceForce = 15;

    /// <summary>Distance by which a floor button sinks under the ball.</summary>
    public float m_PressDepth = 0.16f;

    /// <summary>Speed of the lifts and gates, in units per second.</summary>
    public float platformSpeed = 2;

    /// <summary>Speed at which the saws move up and down, in radians per second. Once up and down takes 2π radians.</summary>
    public float sawSpeed = 1.5f;

    /// <summary>Largest distance of a saw from the middle of its path.</summary>
    public float sawRadius = 1.9f;

    // ---- References ----

    public Levels levels;
    public CameraFollower cameraFollow;
    public Node winUI, loseUI;
    public Joystick joystick;
    public Button jumpButton;
    public Label Text_LevelNum;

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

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
    static readonly Vector2 Sight = new(600, 380);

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

    /// <summary>From the corner of the first step to the hand on it.</summary>
    static readonly Vector2 OnStep = new(0.7f, 0.6f);

    /// <summary>A hand taps the first step until the ball is there: who has only a mouse can't hold one button and press another.</summary>
    IEnumerator<Wait> ShowWay(Level map)
    {
        var ground = map.Find(Level.Start).Single().Y;
        var corner = map.PlaceOf(map.Find(Level.Soil).First(cell => cell.Y == ground)) + new Vector2(-0.5f, 0.5f);
        var hand = PointAt(m_CurrentLevel!.Node.AddChild("Way").At(corner.X + OnStep.X, corner.Y + OnStep.Y));
        yield return Wait.While(() => Ball.Node.Position2D.X < corner.X);
        hand.Destroy();
    }

    public void HandleWin()
    {
        if (Win(winUI)) levels.Win();
    }

    /// <param name="what">Has burst, or fallen into the water.</param>
    public void HandleLose(Entity what) => Lose(loseUI, who: what, sight: Sight);
}

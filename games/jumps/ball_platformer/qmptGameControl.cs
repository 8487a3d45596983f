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

    /// <summary>From the ball to the hand that leads it, just so high that the ball leaps onto a step.</summary>
    static readonly Vector2 Ahead = new(1.9f, 0.75f);

    /// <summary>So often the hand comes down on a ball that rests, and for so long it is lifted.</summary>
    const float PressSeconds = 2.4f, LiftSeconds = 0.5f;

    /// <summary>
    /// A hand goes before the ball and stays pressed, until the ball is on the first step: who has only a mouse can't hold one button and press
    /// another.
    /// </summary>
    IEnumerator<Wait> ShowWay(Level map)
    {
        var ground = map.Find(Level.Start).Single().Y;
        var step = map.PlaceOf(map.Find(Level.Soil).First(cell => cell.Y == ground)).X;
        var way = m_CurrentLevel!.Node.AddChild("Way");
        var hand = PointAt(way, isTime: () => Ball.IsRolling || Time.Now % PressSeconds > LiftSeconds);
        while (Ball.Node.Position2D.X < step)
        {
            way.Position2D = Ball.Node.Position2D + Ahead;
            yield return Wait.NextFrame;
        }
        hand.Destroy();
    }

    public void HandleWin()
    {
        if (Win(winUI)) levels.Win();
    }

    /// <param name="what">Has burst.</param>
    public void HandleLose(Entity what) => Lose(loseUI, who: what);
}

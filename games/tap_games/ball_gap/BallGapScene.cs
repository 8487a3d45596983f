namespace Whale.TapGames.BallGap;

/// <summary>Two long caterpillars go up and down before a goal, and the ball has to fly between them.</summary>
public sealed class BallGapScene : GameScene
{
    const float BallRadius = 0.95f;

    /// <summary>Of a caterpillar: where its middle begins, above or below that of the screen, and how long it is.</summary>
    const float Height = 4.25f, Length = 7.3f;

    protected override Scenery Scenery => Scenery.Meadow with { Rise = 140 };
    protected override SoundClip Music => Tunes.Sport;

    protected override void Build()
    {
        var goal = Sprite(Art.Icon("goal-net"), 5).At(-8.4f, 0).With(new BoxCollider { Size = new(1, 12), Offset = new(-0.7f, 0), IsTrigger = true }).Node;
        var obstacles = Root.AddChild("Obstacles");
        Obstacle(obstacles, isTop: true).At(-0.7f, Height);
        Obstacle(obstacles, isTop: false).At(2.2f, -Height);
        var ball = Sprite(Art.Icon("soccer-ball"), BallRadius * 2)
            .With(new CircleCollider { Radius = BallRadius, IsTrigger = true }).With(new Body2D { GravityScale = 0 })
            .Node.Add(new FoBall { spawnPoint = new(7.4f, 0) });
        var game = Add<FoGameManager>();
        (game.ball, game.obstacles, game.goal) = (ball, obstacles, goal);
        Pages(
            game.startPanel = Panel("球过缝隙",
                Drawing(new GapExample(), 1000, 420),
                Text("等毛毛虫让开了，再射门！"),
                game.startButton = Button(Signs.Play, "开始")),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Icon("soccer-ball"), "").At(Place.TopLeft),
                game.shootButton = HoldButton(Art.Icon("soccer-ball"), Theme.Coral).WithKey(Key.Space).At(Place.BottomRight),
                game.successImage = Banner("进球了！").At(560, 330).Node,
                game.failImage = Banner("再试一次！", Theme.White).At(560, 330).Node));
    }

    static Node Obstacle(Node parent, bool isTop)
    {
        var obstacle = parent.AddChild("Obstacle").With(new BoxCollider { Size = new(1.5f, Length - 0.3f), IsTrigger = true }).With(new Body2D { Moves = Moves.ByHand });
        var body = obstacle.AddChild("Body");
        body.Sprite(isTop ? Props.Purple : Props.Green, Length * Props.Caterpillar.X / Props.Caterpillar.Y);
        body.Angle = isTop ? 180 : 0;
        obstacle.AddChild("Face").At(0, (isTop ? -1 : 1) * (Length / 2 - 0.85f)).Sprite(Props.Face, 1.5f).Order = 1;
        obstacle.Add(new FoObstacle { moveUp = !isTop });
        return obstacle;
    }
}

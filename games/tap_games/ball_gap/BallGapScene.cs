namespace Whale.TapGames.BallGap;

/// <summary>Two long caterpillars move up and down in front of a goal, and the ball has to fly between them.</summary>
public sealed class BallGapScene : GameScene
{
    /// <summary>Length of a caterpillar, in units. Caterpillars are so long that their tails are always off-screen.</summary>
    const float CaterpillarLength = 11.5f;

    /// <summary>At first, the head of each caterpillar is this far above or below the middle of the screen.</summary>
    const float InitialHeadDistance = 0.6f;

    protected override Scenery Scenery => Scenery.Meadow with { HillRise = 140 };
    protected override SoundClip Music => Tunes.Sport;

    protected override void Build()
    {
        var goalArea = new BoxCollider2D { Size = new(1, 12), Offset = new(-0.7f, 0), IsTrigger = true };
        var goal = WorldPicture(Art.Emoji("goal-net"), 5).At(-6.3f, 0).With(goalArea).Node;
        var game = Add<FoGameManager>();
        game.goal = goal;
        game.obstacles = Root.AddChild("Obstacles");
        AddCaterpillar(game, isTop: true, x: -0.7f);
        AddCaterpillar(game, isTop: false, x: 2.2f);
        game.ball = AddBall();
        Pages(
            Panel("毛毛虫守门",
                Drawing(new GapDemo(), 1000, 420),
                Text("等毛毛虫让开了，再射门！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Emoji("soccer-ball"), "").At(Anchor.TopLeft),
                game.shootButton = ControlButton(Art.Emoji("soccer-ball"), Theme.Coral).WithKey(Key.Space).At(Anchor.BottomRight),
                game.successImage = Banner("进球了！").At(560, 270).Node,
                game.failImage = Banner("再试一次！", Theme.White).At(560, 270).Node));
    }

    /// <param name="isTop">Whether the caterpillar hangs down from the top of the screen, with its head at the bottom.</param>
    static void AddCaterpillar(FoGameManager game, bool isTop, float x)
    {
        var side = isTop ? 1 : -1;
        var y = side * (InitialHeadDistance + CaterpillarLength / 2);
        var obstacle = game.obstacles.AddChild("Obstacle").At(x, y);
        // Smaller than the picture, because the head is round.
        obstacle.Add(new BoxCollider2D { Size = new(1, CaterpillarLength - 0.5f), IsTrigger = true });
        obstacle.Add(new Body2D { Type = BodyType.Kinematic });

        var body = obstacle.AddChild("Body");
        var bodyWidth = CaterpillarLength * Props.CaterpillarSize.X / Props.CaterpillarSize.Y;
        body.AddPicture(isTop ? Props.Purple : Props.Green, bodyWidth);
        body.LocalAngle = isTop ? 180 : 0;

        // The face is near the end that points to the middle of the screen.
        var faceDistance = CaterpillarLength / 2 - 0.85f;
        obstacle.AddChild("Face").At(0, -side * faceDistance).AddPicture(Props.Face, 1.5f).Order = 1;
        obstacle.Add(new FoObstacle { game = game, moveUp = !isTop }); // At first, both caterpillars move towards the middle.
    }

    static FoBall AddBall()
    {
        var picture = WorldPicture(Art.Emoji("soccer-ball"), 1.9f);
        picture.With(new CircleCollider { Radius = 0.8f, IsTrigger = true });
        picture.With(new Body2D { GravityScale = 0 });
        return picture.Node.Add(new FoBall { spawnPoint = new(7.4f, 0) });
    }
}

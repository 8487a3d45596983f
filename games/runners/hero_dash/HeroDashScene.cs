namespace Whale.Runners.HeroDash;

/// <summary>A dolphin with a cape jumps over rocks, dives under buoys and dashes through walls of ice.</summary>
public sealed class HeroDashScene : GameScene
{
    /// <summary>Limits of the camera's position: any x, but always y = 1. At this height, the camera shows more air than sea.</summary>
    static readonly Rect CameraLimits = new(new(-1e6f, 1), new(1e6f, 1));

    static readonly Template Rock =
        Obstacle("Rock", Props.Rock, width: 2.4f, y: -1.9f, colliderSize: new(1.3f, 4.2f), foot: Props.RockFoot);

    static readonly Template Buoy = Obstacle("Buoy", Props.Buoy, width: 1.7f, y: 2.4f, colliderSize: new(0.7f, 4.4f));
    static readonly Template Ice = Obstacle("Ice", Props.Ice, width: 2.2f, y: 0.6f, colliderSize: new(1.4f, 9), canBreak: true);

    // Beside each obstacle is its horizontal position, relative to the middle of the group.
    static readonly Template[] HardestGroups =
    [
        Group(size: 17, (Rock, 0)),
        Group(size: 38, (Ice, 0)),
        Group(size: 18, (Buoy, 0)),
        Group(size: 34, (Buoy, -8), (Rock, 8)),
        Group(size: 48, (Rock, -17), (Ice, 3)),
    ];

    /// <summary>
    /// Each difficulty begins at a certain distance, the first number in its row. The last ones differ only in speed, which grows until
    /// nobody can react in time.
    /// </summary>
    static readonly xqcDifficultyConfigAsset[] Difficulties =
    [
        new(0, speedCoefficient: 0.35f, [Group(size: 30, (Rock, 0))]),
        new(60, speedCoefficient: 0.35f, [Group(size: 25, (Rock, 0)), Group(size: 30, (Ice, 0))]),
        new(160, speedCoefficient: 0.5f, [Group(size: 15, (Rock, 0)), Group(size: 30, (Ice, 0)), Group(size: 16, (Buoy, 0))]),
        new(320, speedCoefficient: 0.6f,
            [Group(size: 15, (Rock, 0)), Group(size: 30, (Ice, 0)), Group(size: 16, (Buoy, 0)), Group(size: 30, (Rock, -7), (Rock, 7))]),
        new(600, speedCoefficient: 0.7f,
            [Group(size: 16, (Rock, 0)), Group(size: 36, (Ice, 0)), Group(size: 18, (Buoy, 0)), Group(size: 32, (Rock, -8), (Buoy, 8))]),
        new(1000, speedCoefficient: 0.8f, HardestGroups),
        .. Enumerable.Range(1, 10).Select(step => new xqcDifficultyConfigAsset(
            distanceToReachToUnlockThisDifficulty: 2500 + 300 * step, speedCoefficient: 0.8f + 0.1f * step, HardestGroups)),
    ];

    protected override Scenery Scenery { get; } = Scenery.Beach with { HillRise = 150 };
    protected override SoundClip Music => Tunes.Adventure;

    protected override void Build()
    {
        Water(surface: 0.25f); // The hero swims at y = 0, slightly below the surface.
        RepeatingScenery(length: 37, order: 1, Props.Fish);
        var hero = AddHero();

        var camera = Add<Camera>();
        camera.HalfHeight = 5.3f;
        var follower = camera.Node.Add(new CameraFollower
        {
            Target = hero.Node,
            Offset = new(7, 0, 0),
            Lag = 0.05f, // With a longer lag, a fast hero would see the obstacles too late.
            Limits = CameraLimits,
        });
        var game = Add(new xqcMainGameManager { hero = hero, follower = follower, difficultyConfigAssets = Difficulties });
        game.obstacleGenerator = Root.AddChild("Obstacles").Add(new xqcObstacleGenerator { hero = hero.Node });

        // A tap on the demo has the same effect as the button below it.
        var chanceDemo = Drawing(new SecondChanceDemo(), width: 900, height: 330);
        chanceDemo.Node.Add<Button>().Clicked.Add(game.Continue);
        Pages(
            Panel("向前冲",
                Drawing(new DashDemo(), width: 1100, height: 400),
                Text("跳过石头，潜到浮标下面，冲破冰墙！"),
                Row(game.highscoreText = Badge("", Theme.Purple), Button(Icons.Play, "开始游戏", click: game.Play))),
            game.gamePanel = Layer(
                game.distanceText = Counter(Art.Emoji("dolphin"), "").At(Anchor.TopLeft),
                Button(Icons.Pause, click: game.Pause).WithKey(Key.P).At(Anchor.TopRight),
                Row(
                    hero.jumpUpButton = ControlButton(Icons.Up, Theme.Green),
                    hero.jumpDownButton = ControlButton(Icons.Down, Theme.Purple)).At(Anchor.BottomLeft),
                hero.dashButton = ControlButton(Props.Dash, Theme.Coral).WithKey(Key.Space).At(Anchor.BottomRight)),
            game.PausePanel = Popup("休息一下",
                SoundToggle("sound"),
                Row(Button(Icons.Again, "重新开始", Theme.Blue, game.Play), Button(Icons.Play, "继续", click: game.Resume))),
            game.continueBlock = Popup("撞到了！再给你一次机会",
                chanceDemo,
                // The distance of this run, and the best one
                Row(game.continueScoreText = Text(""), game.oldScoreContinueText = Text("")),
                Row(
                    game.countdownText = RoundClock(warnsAt: 0, secondsLeft => $"{MathF.Floor(secondsLeft)}"),
                    Button(Icons.Play, "接着游", click: game.Continue))),
            game.defaultBlock = Popup("游得真远！",
                game.retryScoreText = Title(""),
                game.oldScoreText = Text(""),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }

    xqcHero AddHero()
    {
        var node = Root.AddChild("Hero");
        var look = node.AddChild("Look");
        look.AddPicture(Props.Hero, 2.9f).Order = 3;
        var trail = look.AddChild("Trail").At(-0.6f, 0).Add(new Trail
        {
            Width = 0.9f,
            Order = 2,
            Colors = [Theme.Yellow, Theme.Coral.WithAlpha(0)],
        });
        var wake = node.AddChild("Wake").Add(new Trail { Width = 0.6f, Seconds = 0.7f, Order = 2 });
        node.Add(new CircleCollider { Radius = 0.35f, IsTrigger = true });
        node.Add(new Body2D { Type = BodyType.Kinematic, IsContinuous = true });
        return node.Add(new xqcHero { look = look, trail = trail, wake = wake });
    }

    /// <param name="y">Height of the obstacle's middle. The hero swims at 0.</param>
    /// <param name="canBreak">Whether the hero can dash through the obstacle.</param>
    /// <param name="foot">Picture that continues the obstacle downwards. It has to be as wide as the other picture.</param>
    static Template Obstacle(
        string name, Art look, float width, float y, Vector2 colliderSize, bool canBreak = false, Art? foot = null) => new(name, node =>
    {
        node.AddChild("Look").At(0, y).AddPicture(look, width).Order = 2;
        if (foot != null)
        {
            // Distance between the middles of the two pictures. They overlap slightly, so that no gap is visible between them.
            var totalHeightToWidth = (look.Size.Y + foot.Size.Y) / look.Size.X;
            var distance = totalHeightToWidth * width / 2;
            var footY = y - distance + 0.05f;
            node.AddChild("Foot").At(0, footY).AddPicture(foot, width).Order = 2;
        }
        node.Add(new BoxCollider2D { Size = colliderSize, Offset = new(0, y), IsTrigger = true });
        if (canBreak) node.Add<xqcDestructible>();
    });

    /// <param name="size">Length of the group, including the free space before and after it.</param>
    /// <param name="parts">Obstacles, with their positions relative to the middle of the group.</param>
    static Template Group(float size, params (Template Obstacle, float X)[] parts) => new("Group", node =>
    {
        node.Add(new xqcObstacleGroup { Size = size });
        foreach (var (obstacle, x) in parts) obstacle.Instantiate(node, new(x, 0, 0));
    });
}

namespace Whale.Runners.HeroDash;

/// <summary>A dolphin with a cape jumps over rocks, dives under buoys and dashes through walls of ice.</summary>
public sealed class HeroDashScene : GameScene
{
    /// <summary>Limits that keep the camera high enough to show more air than sea.</summary>
    static readonly Rect Level = new(new(-1e6f, 1), new(1e6f, 1));

    static readonly Template Rock = Obstacle("Rock", Props.Rock, 2.4f, y: -1.9f, new(1.3f, 4.2f), foot: Props.RockFoot);
    static readonly Template Buoy = Obstacle("Buoy", Props.Buoy, 1.7f, y: 2.4f, new(0.7f, 4.4f));
    static readonly Template Ice = Obstacle("Ice", Props.Ice, 2.2f, y: 0.6f, new(1.4f, 9), breaks: true);

    static readonly Template[] Hardest =
        [Group(17, (Rock, 0)), Group(38, (Ice, 0)), Group(18, (Buoy, 0)), Group(34, (Buoy, -8), (Rock, 8)), Group(48, (Rock, -17), (Ice, 3))];

    /// <summary>
    /// Each difficulty begins at a certain distance. The last ones differ only in speed, which grows until nobody can react in time.
    /// </summary>
    static readonly xqcDifficultyConfigAsset[] Difficulties =
    [
        new(0, 0.35f, [Group(30, (Rock, 0))]),
        new(60, 0.35f, [Group(25, (Rock, 0)), Group(30, (Ice, 0))]),
        new(160, 0.5f, [Group(15, (Rock, 0)), Group(30, (Ice, 0)), Group(16, (Buoy, 0))]),
        new(320, 0.6f, [Group(15, (Rock, 0)), Group(30, (Ice, 0)), Group(16, (Buoy, 0)), Group(30, (Rock, -7), (Rock, 7))]),
        new(600, 0.7f, [Group(16, (Rock, 0)), Group(36, (Ice, 0)), Group(18, (Buoy, 0)), Group(32, (Rock, -8), (Buoy, 8))]),
        new(1000, 0.8f, Hardest),
        .. Enumerable.Range(1, 10).Select(step => new xqcDifficultyConfigAsset(2500 + 300 * step, 0.8f + 0.1f * step, Hardest)),
    ];

    protected override Scenery Scenery { get; } = Scenery.Beach with { HillRise = 150 };
    protected override SoundClip Music => Tunes.Adventure;

    protected override void Build()
    {
        Water(surface: 0.25f);
        RepeatingScenery(37, order: 1, Props.Fish);
        var node = Root.AddChild("Hero");
        var look = node.AddChild("Look");
        look.AddPicture(Props.Hero, 2.9f).Order = 3;
        var trail = look.AddChild("Trail").At(-0.6f, 0).Add(new Trail { Width = 0.9f, Order = 2, Colors = [Theme.Yellow, Theme.Coral.WithAlpha(0)] });
        node.With(new CircleCollider { Radius = 0.35f, IsTrigger = true }).With(new Body2D { Type = BodyType.Kinematic, IsContinuous = true });
        var hero = node.Add(new xqcHero { look = look, trail = trail });

        var camera = Add<Camera>();
        camera.HalfHeight = 5.3f;
        var follower = camera.Node.Add(new CameraFollower { Target = node, Offset = new(7, 0, 0), Lag = 0.25f, Limits = Level });
        var game = Add(new xqcMainGameManager { hero = hero, follower = follower, difficultyConfigAssets = Difficulties });
        var pausePanel = game.PausePanel = Popup("休息一下",
            SoundToggle("sound"),
            Row(Button(Icons.Again, "重新开始", Theme.Blue, game.Play), Button(Icons.Play, "继续", click: game.Resume)));
        game.obstacleGenerator = Root.AddChild("Obstacles").Add(new xqcObstacleGenerator { hero = node });
        var chance = Drawing(new ChanceDemo(), 900, 330);
        chance.Node.Add<Button>().Clicked.Add(game.Continue);
        Pages(
            Panel("向前冲",
                Drawing(new DashDemo(), 1100, 400),
                Text("跳过石头，潜到浮标下面，冲破冰墙！"),
                Row(game.highscoreText = Badge("", Theme.Purple), Button(Icons.Play, "开始游戏", click: game.Play))),
            game.gamePanel = Layer(
                game.distanceText = Counter(Art.Emoji("dolphin"), "").At(Anchor.TopLeft),
                Button(Icons.Pause, click: game.Pause).WithKey(Key.P).At(Anchor.TopRight),
                Row(
                    hero.jumpUpButton = HoldButton(Icons.Up, Theme.Green),
                    hero.jumpDownButton = HoldButton(Icons.Down, Theme.Purple)).At(Anchor.BottomLeft),
                hero.dashButton = HoldButton(Props.Dash, Theme.Coral).WithKey(Key.Space).At(Anchor.BottomRight)),
            pausePanel,
            game.continueBlock = Popup("撞到了！再给你一次机会",
                chance,
                Row(game.continueScoreText = Text(""), game.oldScoreContinueText = Text("")),
                Row(game.countdownText = RoundTimer(warnsAt: 0, left => $"{MathF.Floor(left)}"), Button(Icons.Play, "接着游", click: game.Continue))),
            game.defaultBlock = Popup("游得真远！",
                game.retryScoreText = Title(""),
                game.oldScoreText = Text(""),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }

    /// <param name="y">Height of the obstacle's middle. The water's surface is at 0.</param>
    static Template Obstacle(string name, Art look, float width, float y, Vector2 size, bool breaks = false, Art? foot = null) => new(name, node =>
    {
        node.AddChild("Look").At(0, y).AddPicture(look, width).Order = 2;
        if (foot != null) node.AddChild("Foot").At(0, y - (look.Size.Y + foot.Size.Y) / look.Size.X * width / 2 + 0.05f).AddPicture(foot, width).Order = 2;
        node.With(new BoxCollider2D { Size = size, Offset = new(0, y), IsTrigger = true });
        if (breaks) node.Add<xqcDestructible>();
    });

    static Template Group(float size, params (Template Part, float X)[] parts) => new("Group", node =>
    {
        node.Add(new xqcObstacleGroup { Size = size });
        foreach (var (part, x) in parts) part.Instantiate(node, new(x, 0, 0));
    });
}

namespace Whale.Runners.SpeedTunnel;

/// <summary>A whale flies through a tunnel whose walls carry a moving grating, on each of its four sides.</summary>
public sealed class SpeedTunnelScene : Scene
{
    /// <summary>In points of the screen.</summary>
    const float StripeWidth = 360;

    static readonly vx_LevelInfo[] Levels =
    [
        new("第 1 关", "", 7, 9, 900, 0, Sounds.Go),
        new("第 2 关", "更快了！", 8, 19, 1800, 0, Sounds.LevelUp),
        new("第 3 关", "翻到对面去！", 8, 31, 2800, 1, Sounds.LevelUp),
        new("第 4 关", "更快了！", 9, 44, 3900, 1, Sounds.LevelUp),
        new("第 5 关", "小心转动的柱子！", 10, 59, 5200, 2, Sounds.LevelUp),
        new("第 6 关", "更快了！", 11, 75, 6600, 2, Sounds.LevelUp),
        new("第 7 关", "", 12, 92, 8200, 3, Sounds.LevelUp),
        new("第 8 关", "最快！", 13, 110, 10000, 3, Sounds.LevelUp),
    ];

    protected override void Build()
    {
        Add<StillWhileAway>();
        Add<vx_Event>();
        Walls();
        var sides = Add<vx_ChangerManager>();
        sides.Sides =
        [
            new(LevelSides.Left, LevelSides.Right, -Tunnel.Ride, -90),
            new(LevelSides.Right, LevelSides.Left, Tunnel.Ride, 90),
            new(LevelSides.Up, LevelSides.Down, Tunnel.Ride, 180),
            new(LevelSides.Down, LevelSides.Up, -Tunnel.Ride, 0),
        ];
        Corners();
        var runner = Runner();
        CameraBehind(runner);

        var obstacles = Add<vx_ObstaclesManager>();
        (obstacles.ObstacleTemplate, obstacles.SpawnObtacles) = (Obstacles.Template, Root.AddChild("Obstacles"));
        obstacles.SpawnObtacles.Position = new(0, 0, 60);
        (obstacles.SpeedMultiplier, obstacles.maxWaitBetweenObstaclesInfinity) = (0.4f, 2.4f);

        Game(runner);
        var slow = Add<vx_SlowMotion>();
        (slow.SlowInAudio, slow.SlowOutAudio) = (Sounds.Whoosh, Sounds.Whoosh);
    }

    void Walls()
    {
        var walls = Add<WallTextureController>();
        (walls.stripeWidth, walls.motionSpeed) = (StripeWidth, 2);
        walls.renderers = [.. Tunnel.Sides.Select(Wall)];
    }

    /// <summary>A wall, and the lights along its edge.</summary>
    Grating Wall(float angle)
    {
        var side = Root.Side(angle);
        var edge = side.AddChild("Edge").Add(new Model { Mesh = Props.Edge, Surface = Props.Lights, Tint = Props.Mint });
        edge.Node.LocalPosition = new(Tunnel.Half, -Tunnel.Half, 0);
        var wall = side.AddChild("Wall").Add(new Grating { Size = new(Tunnel.Length, Tunnel.Half * 2), Order = -1 });
        wall.Node.LocalPosition = new(0, -Tunnel.Half, (Tunnel.Near + Tunnel.Far) / 2);
        wall.Node.LocalRotation = Angles.Turn(90, 0, -90); // its right is towards the player
        wall.Node.AddChild("Mist").Add(new Picture { Art = Props.Mist, Size = wall.Size });
        return wall;
    }

    void Corners()
    {
        (LevelSides Left, LevelSides Right)[] corners =
        [
            (LevelSides.Down, LevelSides.Right), (LevelSides.Right, LevelSides.Up),
            (LevelSides.Up, LevelSides.Left), (LevelSides.Left, LevelSides.Down),
        ];
        foreach (var (i, (left, right)) in corners.Index())
        {
            var corner = Root.Side(Tunnel.Sides[i]).AddChild("Corner");
            corner.LocalPosition = new(Tunnel.Half, -Tunnel.Half, 0);
            corner.Add(new BlockCollider { IsTrigger = true, Size = new(1.2f, 1.2f, 2) });
            corner.Add(new vx_SideLimitDetector { LeftChange = left, RightChange = right });
        }
    }

    vx_PlayerController Runner()
    {
        var runner = Root.AddChild("Whale").Add<vx_PlayerController>();
        runner.Node.Position = new(0, -Tunnel.Ride, 0);
        runner.Node.Tag = "Player";
        runner.With(new Body3D { Moves = Moves.ByHand }).With(new SphereCollider { IsTrigger = true, Radius = 0.45f });
        (runner.MoveSpeed, runner.FlipLerp) = (0.16f, 30);
        runner.HorizontalClamp = runner.VerticalClamp = new(-Tunnel.Ride, Tunnel.Ride);
        var look = runner.Node.AddChild("Look");
        look.Add(new Model { Mesh = Props.Whale, Surface = Props.Polished });
        var tail = look.AddChild("Tail");
        tail.LocalPosition = new(0, 0.1f, -0.75f);
        tail.Add(new Model { Mesh = Props.Tail, Surface = Props.Polished });
        tail.Add<Swimming>();
        runner.m_Scale = look.Add(new vx_PlayerScale { OnChangeSide = new(1.25f, 0.75f, 1), FlipScale = new(0.8f, 1.3f, 1), TimeMaintain = 0.25f });
        look.Add(new Clips
        {
            ["InitGame"] = static whale =>
            {
                whale.LocalPosition = new(0, 0, -8);
                return whale.MoveTo3D(Vector3.Zero, 1).Ease(Ease.OutBack);
            },
        });
        return runner;
    }

    void CameraBehind(vx_PlayerController runner)
    {
        var rig = Root.AddChild("Camera rig");
        rig.Position = runner.Node.Position + new Vector3(0, 2.4f, -7);
        var tilt = rig.AddChild("Tilt").Add(new vx_CameraTil { PlayerC = runner, tiltAngle = 4, DownAmount = 3 });
        var camera = tilt.Node.AddChild("Camera").Add(new Camera { HalfHeight = 0, Background = Props.Far });
        rig.Add(new vx_CameraController { Target = runner.Node, m_Camera = camera, FoVTarget = 95 });
        var shaker = Add<vx_Shaker>();
        shaker.ShakeObject = camera.Node;
        shaker.ShakesPresents = [new(0.06f, 0.006f), new(0.6f, 0.015f, 0.05f), new(0.25f, 0.012f, 0.02f)];
        Add<Sky>().IsEnabled = false; // it gives its haze, but nobody would see it behind the walls
    }

    void Game(vx_PlayerController runner)
    {
        var game = Add<vx_GameManager>();
        (game.Levels, game.player) = (Levels, runner.Node);
        (game.pointSound, game.progresivePointSound, game.musics) = (Sounds.Coin, Sounds.Whoosh, [Tunes.Running, Tunes.Adventure, Tunes.Space]);
        (game.LevelMats, game.PolishedMats) = ([Props.Lights], [Props.Polished]);

        var flash = Add<vx_Showwave>();
        flash.m_Image = Picture(Art.Icon("star"), 100).Sized(Screen.Size.X, Screen.Size.Y);
        flash.m_Image.IsEnabled = false;

        var screens = Add<vx_UIManager>();
        var streak = Add<vx_StreakManager>();
        screens.GamePanel = Layer(
            screens.ScoreText = Counter(Props.Star, "0").At(Place.TopLeft),
            game.ProgresiveScoreText = Counter(Art.Icon("rocket"), "000000").At(Place.Top),
            game.FilledScoreImg = Bar(Theme.Yellow, 420).At(0, 360),
            game.pauseButton = Button(Signs.Pause).At(Place.TopRight),
            game.LevelText = Banner("").At(0, 230),
            game.SubLevelText = Banner("", Theme.White).At(0, 110),
            streak.ComboText = Banner("").At(620, 120),
            screens.InstructionText = Banner("点左边、右边移动，点中间翻到对面", Theme.Ink).At(0, -480));
        game.SubLevelText.FontSize = 64;
        screens.InstructionText.FontSize = 56;
        screens.InstructionText.Outline = Theme.White;

        screens.BeginAnim = Panel("极速隧道",
            Drawing(new TouchGuide(), 1100, 260),
            Text("点左边、右边移动，点中间翻到对面！"),
            Row(screens.audioToggle = Toggle("声音"), screens.volumeSlider = Slider(360), screens.qualityToggle = Toggle("精美画面")),
            screens.startButton = Button(Signs.Play, "开始"));
        screens.MenuAnim = Popup("撞到了！",
            screens.FinalScoreText = Number("0"),
            screens.BestScoreText = Note(""),
            Row(screens.homeButton = Button("返回", Theme.Blue), screens.againButton = Button(Signs.Again, "再玩一次")));
        game.ScreenShotPanel = Card(
            game.ScreenShotImage = Picture(Art.Icon("camera"), 100).Sized(480, 216),
            game.shareButton = Button("保存照片", Theme.Teal)).At(840, 0);
        game.ScreenShotPanel.SetParent(screens.MenuAnim, keepPlace: false);
        screens.NewHighScoreAnim = Banner("新纪录！").At(0, 390).Node;
        screens.NewHighScoreAnim.SetParent(screens.MenuAnim, keepPlace: false);
        game.pausePanel = Popup("暂停", game.resumeButton = Button("继续"));
    }
}

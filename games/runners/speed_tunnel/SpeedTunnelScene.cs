namespace Whale.Runners.SpeedTunnel;

/// <summary>A whale swims through a tunnel with moving patterns on all four walls.</summary>
public sealed class SpeedTunnelScene : GameScene
{
    /// <summary>
    /// A level ends when the child has more stars than <see cref="vx_LevelInfo.PointsNeeded"/>, or more points than
    /// <see cref="vx_LevelInfo.ProgresiveNeeded"/>. Both are counted from the start of the run.
    /// </summary>
    static readonly vx_LevelInfo[] Levels =
    [
        new("第 1 关", "", Speed: 7, PointsNeeded: 9, ProgresiveNeeded: 900, ObstaclesLevel: 0, Sounds.Go),
        new("第 2 关", "更快了！", Speed: 8, PointsNeeded: 19, ProgresiveNeeded: 1800, ObstaclesLevel: 0, Sounds.LevelUp),
        new("第 3 关", "翻到对面去！", Speed: 8, PointsNeeded: 31, ProgresiveNeeded: 2800, ObstaclesLevel: 1, Sounds.LevelUp),
        new("第 4 关", "更快了！", Speed: 9, PointsNeeded: 44, ProgresiveNeeded: 3900, ObstaclesLevel: 1, Sounds.LevelUp),
        new("第 5 关", "小心转动的柱子！", Speed: 10, PointsNeeded: 59, ProgresiveNeeded: 5200, ObstaclesLevel: 2, Sounds.LevelUp),
        new("第 6 关", "更快了！", Speed: 11, PointsNeeded: 75, ProgresiveNeeded: 6600, ObstaclesLevel: 2, Sounds.LevelUp),
        new("第 7 关", "", Speed: 12, PointsNeeded: 92, ProgresiveNeeded: 8200, ObstaclesLevel: 3, Sounds.LevelUp),
        new("第 8 关", "最快！", Speed: 13, PointsNeeded: 110, ProgresiveNeeded: 10000, ObstaclesLevel: 3, Sounds.LevelUp),
    ];

    /// <summary>One finger steers while another one flips the whale.</summary>
    public override bool HoldsSeveralFingers => true;

    protected override void Build()
    {
        var game = Add(new vx_GameManager { Levels = Levels });
        var wallTracker = Add<vx_ChangerManager>();
        Add(new WallTextureController { game = game, wallTracker = wallTracker, renderers = [.. Tunnel.Sides.Select(AddWall)] });
        AddCorners();
        game.player = AddWhale(wallTracker);
        AddCamera(game, wallTracker);
        // Obstacles appear at the position of this node.
        var obstacles = Root.AddChild("Obstacles");
        obstacles.Position = new(0, 0, 60);
        game.obstacles = obstacles.Add(new vx_ObstaclesManager { game = game });
        game.slowMotion = Add<vx_SlowMotion>();
        game.streak = Add<vx_StreakManager>();
        Add(new Lesson { game = game, player = game.player });
        var options = Add(new vx_UIManager { sky = Add<Sky>() });
        options.sky.IsEnabled = false; // hides the sky, but not its fog
        AddPages(game, options);
    }

    /// <summary>Creates a wall and the lights along its edge.</summary>
    /// <param name="angle">One of <see cref="Tunnel.Sides"/>.</param>
    Grating AddWall(float angle)
    {
        var side = Root.Side(angle);
        var edge = side.AddChild("Edge").Add(new Model { Mesh = Props.Edge, Material = Props.Lights, Tint = Props.Mint });
        edge.Node.LocalPosition = new(Tunnel.WallOffset, -Tunnel.WallOffset, 0);

        var wall = side.AddChild("Wall").Add(new Grating { Size = new(Tunnel.Length, Tunnel.Width), Order = -1 });
        wall.Node.LocalPosition = new(0, -Tunnel.WallOffset, (Tunnel.NearZ + Tunnel.FarZ) / 2);
        // Lay the grating flat, with its right edge at the near end of the tunnel.
        wall.Node.LocalRotation = Angles.FromEuler(90, 0, -90);
        wall.Node.AddChild("Mist").Add(new Picture { Art = Props.Fog, Size = wall.Size });
        return wall;
    }

    /// <summary>Adds a trigger in each corner, where the whale moves from one wall to the next.</summary>
    void AddCorners()
    {
        // The corners at the right ends of Tunnel.Sides, in the same order. Swimming to the left leads back to the first wall.
        (LevelSides Wall, LevelSides WallToTheRight)[] corners =
        [
            (LevelSides.Down, LevelSides.Right),
            (LevelSides.Right, LevelSides.Up),
            (LevelSides.Up, LevelSides.Left),
            (LevelSides.Left, LevelSides.Down),
        ];
        foreach (var (i, (wall, wallToTheRight)) in corners.Index())
        {
            var corner = Root.Side(Tunnel.Sides[i]).AddChild("Corner");
            corner.LocalPosition = new(Tunnel.WallOffset, -Tunnel.WallOffset, 0);
            corner.Add(new BoxCollider3D { IsTrigger = true, Size = new(1.2f, 1.2f, 2) });
            corner.Add(new vx_SideLimitDetector { LeftChange = wall, RightChange = wallToTheRight });
        }
    }

    vx_PlayerController AddWhale(vx_ChangerManager wallTracker)
    {
        var whale = Root.AddChild("Whale");
        whale.Add(new Body3D { Type = BodyType.Kinematic });
        whale.Add(new SphereCollider { IsTrigger = true, Radius = 0.45f });

        var look = whale.AddChild("Look");
        look.Add(new Model { Mesh = Props.Whale, Material = Props.Polished });
        var tail = look.AddChild("Tail");
        tail.LocalPosition = new(0, 0.1f, -0.75f);
        tail.Add(new Model { Mesh = Props.Tail, Material = Props.Polished });
        tail.Add<Swimming>();
        return whale.Add(new vx_PlayerController { wallTracker = wallTracker, m_Scale = look.Add<vx_PlayerScale>() });
    }

    void AddCamera(vx_GameManager game, vx_ChangerManager wallTracker)
    {
        var rig = Root.AddChild("Camera rig");
        var tilt = rig.AddChild("Tilt").Add(new vx_CameraTil { PlayerC = game.player, wallTracker = wallTracker });
        var camera = tilt.Node.AddChild("Camera").Add(new Camera { IsPerspective = true, Background = Props.FogColor });
        rig.Add(new vx_CameraController { game = game, wallTracker = wallTracker, m_Camera = camera });
    }

    static void AddPages(vx_GameManager game, vx_UIManager options)
    {
        Pages(
            Panel("极速隧道",
                Drawing(new TouchGuide(), 1100, 340),
                Text("按住左边往左，按住右边往右。点中间，翻到对面！"),
                Row(
                    SoundToggle("QM-CD-Sound"),
                    SoundSlider("QM-DC-Volume"),
                    options.qualityToggle = Toggle("亮晶晶")),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.showwave = Layer().Add<vx_Showwave>(),
                game.ScoreText = Counter(Props.Star, "").At(Anchor.TopLeft),
                game.ProgresiveScoreText = Counter(Art.Emoji("rocket"), "").At(Anchor.Top),
                game.FilledScoreImg = Bar(Theme.Yellow, 420).At(0, 345),
                Button(Icons.Pause, click: game.Pause).At(Anchor.TopRight),
                game.LevelText = Banner("").At(0, 230),
                game.SubLevelText = Banner("", Theme.White).At(0, 110),
                game.streak.ComboText = Banner("").At(600, 120),
                game.InstructionText = Banner("按住左边往左，按住右边往右。点中间，翻到对面！", Theme.Ink).At(0, -480)),
            game.MenuAnim = Popup("撞到了！",
                game.FinalScoreText = NumberLabel(""),
                game.BestScoreText = Text(""),
                Row(Button(Icons.Left, "返回", Theme.Blue, game.LeaveRound), Button(Icons.Again, "再玩一次", click: game.Play))),
            game.PausePanel = Popup("暂停", Button(Icons.Play, "继续", click: game.Resume)));
        game.LevelText.BottomColor = Theme.Coral;
        game.SubLevelText.FontSize = 64;
        game.streak.ComboText.FontSize = 56;
        game.streak.ComboText.BottomColor = Theme.Coral;
        game.streak.ComboText.LetterSpacing = 0.06f;
        game.InstructionText.FontSize = 56;
        game.InstructionText.MaxWidth = 0; // no limit, so that the text stays in one line
        game.InstructionText.Outline = Theme.White;

        game.ScreenShotPanel = Card(
            game.ScreenShotImage = Picture(Art.Emoji("camera"), 180),
            game.shareButton = Button("保存图片", Theme.Teal, game.ShareScreenshot)).At(670, 0);
        game.ScreenShotPanel.LocalAngle = -4;
        game.ScreenShotPanel.SetParent(game.MenuAnim, keepPosition: false);
    }
}

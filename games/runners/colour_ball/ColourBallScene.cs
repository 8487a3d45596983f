namespace Whale.Runners.ColourBall;

/// <summary>A beach ball rolls over the sea. Swipes steer it into balls of its own colour, and gates change that colour.</summary>
public sealed class ColourBallScene : GameScene
{
    const float BallWidth = 1.6f;

    /// <summary>
    /// Radius of a ball's collider. It is smaller than the ball, so that a child can change lanes close behind a ball without hitting it.
    /// </summary>
    const float ForgivingRadius = 0.3f;

    static readonly Template Section = new("Track", node => node.Add(new Model { Mesh = Props.Track, Material = Props.TrackMaterial }));

    static readonly Template Gate = new("Gate", node =>
    {
        node.Add(new BoxCollider3D { IsTrigger = true, Size = new(9, 3, 0.5f) });
        node.Add(new JsPlatform { platformRenderer = node.Add(new Model { Mesh = Props.Gate }) });
    });

    static readonly Template Target = new("Target", node =>
    {
        node.Add(new SphereCollider { IsTrigger = true, Radius = ForgivingRadius });
        node.Add(new JsTargetBall { ballRenderer = AddLook(node, Props.TargetBallMaterial) });
    });

    /// <summary>A ring that grows and fades where the player's ball hits one of the same colour.</summary>
    static readonly Template Ring = new("Ring", node =>
    {
        var ring = node.Add(new Model { Mesh = Mesh.Ring(0.1f), Material = Props.TrackMaterial, Tint = Theme.Yellow });
        node.LocalRotation = Angles.FromEuler(90, 0, 0);
        node.ScaleTo(5, 0.4f);
        ring.ColorTo(Theme.Yellow.WithAlpha(0), 0.4f).Ease(Ease.In).Then(node.Destroy);
    });

    protected override SoundClip Music => Tunes.Running;

    protected override void Build()
    {
        var game = Add<JsGameManager>();
        var ball = AddBall(game);
        game.playerController = ball;
        game.trackGenerator = Root.AddChild("Tracks").Add(new JsTrackGenerator
        {
            trackSection = Section,
            targetBall = Target,
            platform = Gate,
            game = game,
            player = ball.Node,
        });

        // A section behind the start, so that the track doesn't begin right under the ball. It overlaps the first section of the track by
        // two rows of tiles. The overlap is invisible, because the tiles have the same colours in both sections.
        Section.Instantiate(Root, new(0, 0, -40)).Name = "Pier";

        var camera = Add<Camera>();
        camera.IsPerspective = true;
        camera.Background = Color.Hex("#D9F5FF");
        camera.Node.Add(new JsSimpleCameraFollow { target = ball.Node, game = game });
        var sky = Add<Sky>();
        sky.Above = Color.Hex("#58BDF5");
        sky.Below = Color.Hex("#1E8FDD");
        sky.FogStart = 50;
        sky.FogEnd = 100;
        Root.AddChild("Sea").Add(new Seascape { Camera = camera.Node });

        Pages(
            Panel("极速小球",
                Drawing(new RollDemo { Game = game }, width: 900, height: 430),
                Text("左右滑动，撞上颜色相同的球！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.distanceText = Counter(Art.Emoji("triangular-flag"), "").At(Anchor.Top),
                game.comboText = Banner("").At(420, 420)),
            game.gameOverPanel = Popup("游戏结束",
                game.finalDistanceText = NumberLabel(""),
                Row(
                    Button(Icons.Left, "返回菜单", Theme.Blue, game.LeaveRound),
                    Button(Icons.Again, "再玩一次", click: game.Play))),
            game.PausePanel = Popup("暂停",
                Row(
                    Button(Icons.Left, "返回菜单", Theme.Blue, game.LeaveRound),
                    Button(Icons.Play, "继续", click: game.Resume))));
    }

    JsPlayerController AddBall(JsGameManager game)
    {
        var ball = Root.AddChild("Ball").With(new Body3D { Type = BodyType.Kinematic }).With(new SphereCollider { IsTrigger = true });
        var look = AddLook(ball, Props.BeachBallMaterial);
        look.Node.Add<Rolling>();

        // The trail lies just above the track.
        var trailY = Props.Ground + 0.05f;
        var trail = ball.AddChild("Trail").Add(new Trail { Width = BallWidth * 0.9f, IsFlat = true });
        trail.Node.LocalPosition = new(0, trailY - JsPlayerController.CenterY, 0);
        trail.Node.LocalRotation = Angles.FromEuler(90, 0, 0);
        return ball.Add(new JsPlayerController { game = game, ballRenderer = look, trailRenderer = trail, hitEffect = Ring });
    }

    static Model AddLook(Node ball, Material material)
    {
        ball.Add(new GroundShadow { Ground = Props.Ground, Width = BallWidth * 1.3f });
        var look = ball.AddChild("Look").Add(new Model { Mesh = Mesh.Sphere, Material = material });
        look.Node.UniformScale = BallWidth;
        return look;
    }
}

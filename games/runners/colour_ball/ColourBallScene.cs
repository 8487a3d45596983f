namespace Whale.Runners.ColourBall;

/// <summary>A beach ball rolls over the sea. Swipes lead it into the balls of its own colour, and gates give it another one.</summary>
public sealed class ColourBallScene : Scene
{
    const float BallWidth = 1.6f;

    /// <summary>Smaller than what is seen, so that nobody brushes a neighbour when changing lanes right behind a row.</summary>
    const float ForgivingRadius = 0.3f;

    static readonly Color Green = Color.Hex("#35D04F");
    static readonly Color Blue = Color.Hex("#2979FF");
    static readonly Color Purple = Color.Hex("#C23BF2");

    protected override void Build()
    {
        Add<StillWhileAway>();
        var camera = Add<Camera>();
        (camera.HalfHeight, camera.Background) = (0, Color.Hex("#D9F5FF"));
        var follower = camera.Node.Add<JsSimpleCameraFollow>();
        camera.Node.Add<SpeedView>();
        var sky = Add<Sky>();
        (sky.Above, sky.Below, sky.HazeFrom, sky.HazeTo) = (Color.Hex("#58BDF5"), Color.Hex("#1E8FDD"), 50, 100);
        Root.AddChild("Sea").Add(new Seascape { Camera = camera.Node });

        var game = Add<JsGameManager>();
        (game.greenColor, game.blueColor, game.purpleColor) = (Green, Blue, Purple);
        (game.playerController, game.follower) = (Ball(), follower);
        game.trackGenerator = Track();
        game.uiManager = Screens();

        var audio = Add<JsAudioManager>();
        audio.backgroundMusic = Tunes.Running;
        audio.platformCollisionClip = Sounds.Whoosh;
        audio.gameOverClip = Sounds.Lose;
        // The sounds are mixed with the music already.
        audio.musicVolume = audio.sfxVolume = 1;
    }

    JsPlayerController Ball()
    {
        var ball = Root.AddChild("Ball").Add<JsPlayerController>();
        ball.Node.Tag = "Player";
        ball.With(new Body3D { Moves = Moves.ByHand }).With(new SphereCollider { IsTrigger = true });
        ball.ballRenderer = Look(ball.Node, Props.Beach);
        ball.ballRenderer.Node.Add<Rolling>();
        ball.trailRenderer = ball.Node.AddChild("Trail").Add(new Trail { Width = BallWidth * 0.9f, IsFlat = true });
        ball.trailRenderer.Node.LocalPosition = new(0, Props.Ground - 0.95f, 0);
        ball.trailRenderer.Node.LocalRotation = Angles.Turn(90, 0, 0);
        ball.hitEffect = new Template("Ring", static node =>
        {
            var ring = node.Add(new Model { Mesh = Mesh.Ring(0.1f), Surface = Props.Paint, Tint = Theme.Yellow });
            node.LocalRotation = Angles.Turn(90, 0, 0);
            node.ScaleTo(5, 0.4f);
            ring.ColorTo(Theme.Yellow.WithAlpha(0), 0.4f).Ease(Ease.In).Then(node.Destroy);
        });
        return ball;
    }

    JsTrackGenerator Track()
    {
        var burst = new Template("Burst", static node => node.Add<Shards>());
        var track = Add<JsTrackGenerator>();
        track.trackSection = new Template("Track", static node => node.Add(new Model { Mesh = Props.Track, Surface = Props.Paint }));
        track.trackSection.Make(Root, new(0, 0, -40)).Name = "Pier";
        track.platform = new Template("Gate", node =>
        {
            node.Tag = "qiang";
            node.Add(new BlockCollider { IsTrigger = true, Size = new(9, 3, 0.5f) });
            node.Add(new JsPlatform { platformRenderer = node.Add(new Model { Mesh = Props.Gate }), colorChangeEffect = burst });
        });
        track.targetBall = new Template("Target", node =>
        {
            node.Tag = "zhangai";
            node.Add(new SphereCollider { IsTrigger = true, Radius = ForgivingRadius });
            node.Add(new JsTargetBall { ballRenderer = Look(node, Props.Polished), breakEffect = burst });
        });
        return track;
    }

    static Model Look(Node ball, Surface surface)
    {
        ball.Add(new GroundShadow { Ground = Props.Ground, Width = BallWidth * 1.3f });
        var look = ball.AddChild("Look").Add(new Model { Mesh = Mesh.Sphere, Surface = surface });
        look.Node.Zoom = BallWidth;
        return look;
    }

    JsUIManager Screens()
    {
        var screens = Add<JsUIManager>();
        screens.mainMenuPanel = Panel("极速小球",
            Row(Rule(Blue, Signs.Check, Theme.Green), Rule(Purple, Signs.Cross, Theme.Red)),
            Text("左右滑动，撞上颜色相同的球！"),
            screens.startGameButton = Button(Signs.Play, "开始"));
        screens.gamePanel = Layer(
            screens.distanceText = Counter(Art.Icon("chequered-flag"), "0m").At(Place.Top),
            screens.comboText = Banner("x2").At(420, 420),
            Picture(Art.Icon("backhand-index-pointing-up"), 150).At(0, -440).With(new SwipeHint()));
        screens.gameOverPanel = Popup("游戏结束",
            screens.finalDistanceText = Number("0m"),
            Row(screens.backToMenuButton = Button("返回菜单", Theme.Blue), screens.restartButton = Button(Signs.Again, "再玩一次")));
        screens.pausePanel = Popup("暂停",
            Row(screens.pauseBackToMenuButton = Button("返回菜单", Theme.Blue), screens.resumeButton = Button("继续")));
        foreach (var panel in new[] { screens.mainMenuPanel, screens.gameOverPanel }) panel.GetBelow<Layout>()!.At(0, 150);
        screens.exitHintPanel = Layer(Card(screens.exitHintText = Text("")).At(Place.Bottom));
        return screens;
    }

    /// <summary>Shows whether the blue ball may run into one of a colour.</summary>
    static Node Rule(Color other, Art sign, Color color)
    {
        var verdict = Picture(sign, 90);
        verdict.Tint = color;
        var rule = Row(Picture(Props.Picture(Blue), 110), Picture(Props.Picture(other), 110), verdict);
        rule.Get<Layout>()!.Padding = new(44, 20);
        rule.Add(new Plate { Color = Theme.Mist });
        return rule;
    }
}

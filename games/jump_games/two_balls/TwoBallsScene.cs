namespace Whale.Jumps.TwoBalls;

/// <summary>Two balls on a rod fall from the sky and rotate all the time. They have to pass through narrow gates.</summary>
public sealed class TwoBallsScene : CharacterGameScene
{
    /// <summary>Offset from the balls to the camera. The camera is lower than the balls, so that the child sees what comes next.</summary>
    static readonly Vector3 CameraOffset = new(0, -2.3f, -22);

    static readonly Art PairOfBalls = Art.Emoji("cherries");

    protected override IReadOnlyList<Character> Characters => BallPairs.All;

    protected override void Build()
    {
        var player = Root.AddChild("Balls").Add<sqtzPlayerController>();
        var camera = Add<Camera>();
        camera.IsPerspective = true;
        camera.FieldOfView = 30;
        camera.Background = Color.Hex("#C9F0FF");
        Add<Sky>();
        Root.AddChild("TreesAndClouds").Add(new TreesAndClouds { Camera = camera.Node });

        var game = Add<sqtzGameManager>();
        game.playerController = player;
        player.game = game;
        game.follower = camera.Node.Add(new CameraFollower { Target = player.Node, Offset = CameraOffset, Lag = 0.1f });
        game.obstacleManager = Root.AddChild("Obstacles").Add(new sqtzObstacleManager { player = player });

        // Widgets outside of all pages are always visible.
        BestCounter().At(Anchor.TopLeft);
        CoinCounter().At(Anchor.TopRight);
        var characterPage = CharacterPage();
        var soundPage = SoundPage();
        Pages(
            StartPage("双球转转",
                Drawing(new FallDemo(), 900, 340),
                Text("点一下，球就往上跳。对准空隙时别点，让球落下去！"),
                Row(
                    Button(PairOfBalls, Theme.Blue, () => characterPage.Open()),
                    Button(Art.Icon("speaker"), Theme.Blue, () => soundPage.Open()),
                    Button(Icons.Play, "开始", click: game.Play))),
            game.gamePanel = Layer(ScoreCounter().At(Anchor.Top)),
            game.overPanel = ScorePage("这次就落到这儿！",
                Button(PairOfBalls, Theme.Blue, () => characterPage.Open()),
                Button(Icons.Again, "再试一次", click: game.Play)),
            characterPage,
            soundPage);
    }
}

namespace Whale.Runners.StepJumper;

/// <summary>A penguin jumps from floe to floe. The child has to see whether the next floe is one step away or two.</summary>
public sealed class StepJumperScene : GameScene
{
    /// <summary>Limits of the camera's position: any x, but always y = 0.</summary>
    static readonly Rect CameraLimits = new(new(-1e6f, 0), new(1e6f, 0));

    static readonly Template Platform = new("Platform", node =>
    {
        var look = node.AddChild("Look").At(0, 0.2f);
        look.AddPicture(Props.Floe, 1.75f).Order = 2;
    });

    static readonly Template Coin = new("Coin", node => node.AddPicture(Art.Emoji("coin"), 0.75f).Order = 3);

    protected override Scenery Scenery => Props.Arctic;
    protected override SoundClip Music => Tunes.Winter;

    protected override void Build()
    {
        var playerNode = Root.AddChild("Player");
        var look = playerNode.AddChild("Look");
        look.AddPicture(Art.Emoji("penguin"), 1.25f).Order = 4;
        var camera = Add<Camera>();
        camera.HalfHeight = 3.6f;
        var follower = camera.Node.Add(new CameraFollower
        {
            Target = playerNode,
            Offset = new(2, 0, 0),
            Lag = 0.2f,
            Limits = CameraLimits,
        });
        Water(surface: YbPlayer.WaterY);
        RepeatingScenery(length: 25, order: 0, Props.Coast);
        RepeatingScenery(length: 25, order: 6, Props.Fish);

        var generator = Root.AddChild("Platforms").Add(new YbPlatformGenerator { platformTemplate = Platform, coinTemplate = Coin });
        var game = Add<YbGameManager>();
        game.player = playerNode.Add(new YbPlayer { pictureNode = look, game = game, generator = generator });
        game.platformGenerator = generator;
        game.cameraController = follower;
        Pages(
            Panel("小企鹅过河",
                Drawing(new SteppingDemo(), width: 1000, height: 430),
                Text("近的跳一步，远的跳两步！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Emoji("coin"), "").At(Anchor.TopLeft),
                game.oneStepButton = ControlButton(Props.OneStepIcon, Theme.Green).WithKey(Key.Left).At(Anchor.BottomLeft),
                game.twoStepButton = ControlButton(Props.TwoStepsIcon, Theme.Coral).WithKey(Key.Right).At(Anchor.BottomRight)),
            game.gameOverPanel = Popup("扑通！掉进水里了",
                game.finalScoreText = Title(""),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }
}

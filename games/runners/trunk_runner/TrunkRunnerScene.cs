namespace Whale.Runners.TrunkRunner;

/// <summary>An animal runs along a trunk high above a valley. A tap rolls the trunk, so that the branches swing out of the way.</summary>
public sealed class TrunkRunnerScene : CharacterGameScene
{
    /// <summary>Name of <see cref="TrunkCharactersScene"/>.</summary>
    const string CharacterSelection = "ymxzCharacterSelection";

    protected override IReadOnlyList<Character> Characters => Animals.All;
    protected override string MuteSettingKey => SharedMuteKey;

    protected override void Build()
    {
        var camera = Add<Camera>();
        camera.IsPerspective = true;
        camera.FieldOfView = 30;
        var sky = Add<Sky>();
        sky.FogStart = 20;
        sky.FogEnd = 75;

        var game = Add<ymxzGameManager>();
        game.valley = Root.AddChild("Valley").Add(new Valley { Camera = camera });
        game.trunk = Root.AddChild("Trunk").Add<Trunk>();
        game.parentPlayer = Root.AddChild("Carrier").Add(new ymxzParentPlayerController { trunk = game.trunk });
        var runner = game.parentPlayer.Node.AddChild("Runner");
        game.playerController = runner.Add(new ymxzPlayerController { game = game, trunk = game.trunk });
        game.bodyCenter = game.parentPlayer.Node.AddChild("BodyCenter").At(0, 0.9f);
        game.cameraController = camera.Node.Add(new ymxzCameraController { RunnerCarrier = game.parentPlayer });

        BestCounter().At(Anchor.TopLeft);
        CoinCounter().At(Anchor.TopRight);
        Pages(
            StartPage("树干快跑",
                Drawing(new RollDemo(), width: 900, height: 330),
                Text("树枝挡住了路？点一下，把树干转过去！"),
                Row(
                    Button(Art.Emoji("fox"), Theme.Blue, () => World.Load(CharacterSelection)),
                    MuteButton(),
                    Button(Icons.Play, "开始", click: game.Play))),
            game.gamePanel = Layer(
                ScoreCounter().At(Anchor.Top),
                game.rollButton = ControlButton(Props.Roll).At(Anchor.BottomRight)),
            game.overPanel = ScorePage("这次就跑到这儿！",
                Button(Art.Emoji("fox"), Theme.Blue, () => World.Load(CharacterSelection)),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }
}

namespace Whale.Runners.BridgeRunner;

/// <summary>
/// An animal runs over a bridge high above the sea. Some planks slide back and forth until the child stops them in the right place.
/// </summary>
public sealed class BridgeRunnerScene : CharacterGameScene
{
    protected override IReadOnlyList<Character> Characters => Animals.All;
    protected override string MuteSettingKey => SharedMuteKey;

    protected override void Build()
    {
        var camera = Add<Camera>();
        camera.IsPerspective = true;
        camera.FieldOfView = 30;
        camera.Background = Color.Hex("#C9F0FF");
        var seascape = Root.AddChild("Sea").Add(new Seascape { Camera = camera.Node });
        var sky = Add<Sky>();
        sky.FogStart = 60;
        sky.FogEnd = 130;

        var game = Add<jxqGameManager>();
        game.seascape = seascape;
        game.bridge = Add<Bridge>();
        game.playerController = Add<jxqPlayerController>();
        game.playerController.bridge = game.bridge;
        game.playerController.cameraController = camera.Node.Add(new jxqCameraController { Runner = game.playerController });

        BestCounter().At(Anchor.TopLeft);
        CoinCounter().At(Anchor.TopRight);
        var soundPage = SoundPage();
        Pages(
            StartPage("小桥快跑",
                Drawing(new StopDemo(), width: 900, height: 300),
                Text("木板滑到桥中间时，点一下，它就停住！"),
                Row(
                    Button(Art.Emoji("fox"), Theme.Blue, () => World.Load("CharacterSelection")),
                    Button(Art.Icon("speaker"), Theme.Blue, () => soundPage.Open()),
                    Button(Icons.Play, "开始", click: game.Play))),
            game.gamePanel = Layer(ScoreCounter().At(Anchor.Top)),
            game.overPanel = ScorePage("这次就跑到这儿！",
                Button(Art.Emoji("fox"), Theme.Blue, () => World.Load("CharacterSelection")),
                Button(Icons.Again, "再试一次", click: game.Play)),
            soundPage);
    }
}

namespace Whale.Runners.BridgeRunner;

/// <summary>An animal runs over a bridge high above the sea. Some planks slide to and fro, until the child stops them where they belong.</summary>
public sealed class BridgeRunnerScene : CharacterGameScene
{
    protected override IReadOnlyList<Character> Characters => Animals.All;
    protected override bool MutesAll => true;
    protected override SoundClip Music => Tunes.Adventure;

    protected override void Build()
    {
        var camera = Add<Camera>();
        (camera.HalfHeight, camera.FieldOfView, camera.Background) = (0, 30, Color.Hex("#C9F0FF"));
        var seascape = Root.AddChild("Sea").Add(new Seascape { Camera = camera.Node });
        var sky = Add<Sky>();
        (sky.HazeFrom, sky.HazeTo) = (60, 130);

        var game = Add<jxqGameManager>();
        game.seascape = seascape;
        game.bridge = Add<Bridge>();
        game.playerController = Add<jxqPlayerController>();
        game.playerController.bridge = game.bridge;
        game.playerController.cameraController = camera.Node.Add(new jxqCameraController { Runner = game.playerController });

        Pages(
            game.startPanel = Panel("小桥快跑",
                Drawing(new StopExample(), 900, 300),
                Row(
                    Button(Art.Icon("fox"), Theme.Blue, () => World.Load("CharacterSelection")),
                    Button(Art.Sign("speaker"), Theme.Blue, () => game.soundPage.Open(back: game.Prepare)),
                    game.startButton = Button(Signs.Play, "开始"))),
            game.gamePanel = Layer(
                ScoreCounter().At(Place.Top),
                CoinCounter().At(Place.TopRight)),
            game.overPanel = ScorePage("扑通！",
                Button(Art.Icon("fox"), Theme.Blue, () => World.Load("CharacterSelection")),
                game.againButton = Button(Signs.Again, "再试一次")),
            game.soundPage = SoundPage(game.Prepare));
    }
}

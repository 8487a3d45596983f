namespace Whale.Shooters.Crosshair;

/// <summary>
/// Toy planes cross the night sky. The child drags a crosshair onto a plane and lifts the finger. The plane is hit, and its pilot floats
/// down.
/// </summary>
public sealed class CrosshairScene : GameScene
{
    protected override Scenery Scenery { get; } = Scenery.Space with
    {
        TopColor = Color.Hex("#101B45"),
        BottomColor = Color.Hex("#3B4A94"),
    };

    protected override SoundClip Music => Tunes.Stadium;

    protected override void Build()
    {
        Add<Camera>();
        WorldPicture(Art.Emoji("crescent-moon"), 2.2f).At(6.4f, 2.6f).Order = -1;

        var crosshair = Root.AddChild("Crosshair");
        crosshair.AddPicture(Props.Crosshair, 2.2f).Order = 10;
        var game = Root.AddChild("Game").Add(new PsGameManager { crosshair = crosshair.Add<PsCrosshair>() });
        game.crosshair.game = game;
        game.planeSpawner = game.Node.Add(new PsPlaneSpawner { IsEnabled = false });
        game.scoreManager = game.Node.Add<PsScoreManager>();

        Pages(
            Panel("瞄准小飞机",
                Drawing(new AimingDemo(), 900, 400),
                Text("按住屏幕，把瞄准圈移到飞机上，再松手！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.scoreManager.scoreText = Counter(Art.Emoji("star"), "").At(Anchor.TopLeft)));
    }
}

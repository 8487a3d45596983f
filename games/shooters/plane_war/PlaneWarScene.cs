namespace Whale.Shooters.PlaneWar;

/// <summary>A kitten's plane flies through space, where beetles in bubbles come in swarms, and now and then their queen.</summary>
public sealed class PlaneWarScene : GameScene
{
    protected override Scenery Scenery { get; } = Scenery.Space with
    {
        High = Color.Hex("#0C1B4D"),
        Low = Color.Hex("#1F4B8C"),
        Far = Color.Clear,
        Near = Color.Clear,
        FleckSize = 14,
        Drift = new(0, -60),
    };

    protected override SoundClip Music => GameManager.Music;

    protected override void Build()
    {
        Add<Camera>();
        var game = Root.AddChild("Game").Add(new GameManager { player = Plane() });
        game.Node.Add<LevelController>();
        Pages(
            game.startPanel = Panel("小猫开飞机",
                Drawing(new FlightExample(), 900, 400),
                Text("按住屏幕，飞机就跟着你飞。别碰到泡泡虫！"),
                game.startButton = Button(Signs.Play, "开始")),
            game.gamePanel = Layer(game.scoreText = Counter(Art.Icon("star"), "").At(Place.TopLeft)),
            game.gameOverPanel = Popup("飞机要修一修",
                game.finalScoreText = Number(""),
                game.restartButton = Button(Signs.Again, "再飞一次").WithKey(Key.Space)));
    }

    Player Plane()
    {
        var plane = Root.AddChild("Plane");
        plane.Sprite(Props.Plane, 2.1f).With(new CircleCollider { Radius = 0.45f, IsTrigger = true }).With(new Body2D { Moves = Moves.ByHand });
        plane.Add<PlayerMoving>();
        plane.Add<PlayerShooting>();
        return plane.Add<Player>();
    }
}

namespace Whale.Shooters.PlaneWar;

/// <summary>A kitten flies a plane through space. It meets swarms of beetles in bubbles, and now and then their queen.</summary>
public sealed class PlaneWarScene : GameScene
{
    protected override Scenery Scenery { get; } = Scenery.Space with
    {
        TopColor = Color.Hex("#1B1758"),
        BottomColor = Color.Hex("#43389C"),
        FarHillColor = Color.Clear,
        NearHillColor = Color.Clear,
        FloatingObjectSize = 14,
        Drift = new(0, -60),
    };

    protected override void Build()
    {
        Add<Camera>();
        var game = Root.AddChild("Game").Add(new GameManager { player = Plane() });
        game.levels = game.Node.Add<LevelController>();
        Pages(
            Panel("小猫开飞机",
                Drawing(new FlightDemo(), 900, 400),
                Text("按住屏幕，飞机就跟着你飞。别碰到泡泡虫！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Emoji("star"), "").At(Anchor.TopLeft)),
            game.gameOverPanel = Popup("飞机要修一修",
                game.finalScoreText = NumberLabel(""),
                Button(Icons.Again, "再飞一次", click: game.Play).WithKey(Key.Space)));
    }

    Player Plane()
    {
        var plane = Root.AddChild("Plane");
        plane.AddPicture(Props.Plane, 2.8f).With(new CircleCollider { Radius = 0.45f, IsTrigger = true });
        plane.Add(new Body2D { Type = BodyType.Kinematic });
        var propeller = plane.AddChild("Propeller").At(0, 1.22f).AddPicture(Props.Propeller, 1.5f);
        propeller.Order = 1;
        // The propeller gets narrower and wider, as if it rotated.
        propeller.ScaleTo(new Vector3(0.3f, 1, 1), 0.09f).PingPong().Repeat();
        plane.Add<PlayerMoving>();
        plane.Add<PlayerShooting>();
        return plane.Add<Player>();
    }
}

namespace Whale.Shooters.RivalShooter;

/// <summary>A race through space. A panda catches up with its rivals by shooting down saucers.</summary>
public sealed class RivalShooterScene : GameScene
{
    /// <summary>Distance from the middle of the lane to each of its walls.</summary>
    const float WallX = 6.3f;

    /// <summary>Smallest distance between the middle of the ship and a wall.</summary>
    const float WallMargin = 1.4f;

    protected override Scenery Scenery { get; } = Scenery.Space with
    {
        FarHillColor = Color.Clear,
        NearHillColor = Color.Clear,
        FloatingObjectSize = 14,
        Drift = new(0, -70),
    };

    protected override SoundClip Music => Tunes.Running;

    protected override void Build()
    {
        Add<Camera>();
        Root.AddChild("Wall").At(-WallX, 0).Add<FjWall>();
        Root.AddChild("Wall").At(WallX, 0).Add<FjWall>();

        var ship = Ship();
        var game = Root.AddChild("Game").Add(new FjGameManager { playerController = ship });
        game.spawner = game.Node.Add<FjEnemySpawner>();
        Pages(
            Panel("太空赛跑",
                Drawing(new SaucerDemo(), 900, 400),
                Text("左右开飞船，打飞碟，躲石头，追上前面的小伙伴！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                Column(Picture(Art.Emoji("star"), 110), game.scoreText = SideTag()).At(Anchor.Right),
                Column(game.rivalText = SideTag(), game.track = Drawing(new RaceTrack(), 130, 340)).At(Anchor.Left),
                ship.leftMoveButton = ControlButton(Icons.Left).At(Anchor.BottomLeft),
                ship.rightMoveButton = ControlButton(Icons.Right).At(Anchor.BottomRight)),
            game.overPanel = Popup("飞船要修一修",
                game.finalText = Text(""),
                Button(Icons.Again, "再飞一次", click: game.Play).WithKey(Key.Space)));
    }

    /// <summary>Returns a label that fits between the lane and the edge of the screen.</summary>
    static Label SideTag()
    {
        var label = Badge("", Theme.Purple);
        label.MaxWidth = 175;
        return label;
    }

    FjPlayerController Ship()
    {
        var ship = Root.AddChild("Ship").At(0, FjPlayerController.ShipY);
        ship.AddPicture(Props.Ships[0], 1.9f).With(new CircleCollider { Radius = 0.4f, IsTrigger = true });
        ship.Add(new Body2D { Type = BodyType.Kinematic });
        var shield = ship.AddChild("Shield").AddPicture(Props.ShieldBubble, 2.9f).Node;
        shield.Hide();
        return ship.Add(new FjPlayerController { shieldObject = shield, xBoundary = WallX - WallMargin });
    }
}

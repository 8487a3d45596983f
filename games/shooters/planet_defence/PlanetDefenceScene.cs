namespace Whale.Shooters.PlanetDefence;

/// <summary>A rocket circles a planet and shoots down the ships that attack it from all sides.</summary>
public sealed class PlanetDefenceScene : GameScene
{
    /// <summary>Tint that makes the scenery look distant.</summary>
    static readonly Color DistantTint = Color.Hex("#8A83B8");

    protected override Scenery Scenery { get; } = Scenery.Space with
    {
        FarHillColor = Color.Clear,
        NearHillColor = Color.Clear,
    };

    protected override SoundClip Music => Tunes.Adventure;

    protected override void Build()
    {
        var camera = Add<Camera>().Node.Add<bwxxCameraController>();
        WorldPicture(Art.Emoji("ringed-planet"), 3.4f).At(-20.6f, -1).Tint = DistantTint;
        WorldPicture(Art.Emoji("full-moon"), 2).At(16.4f, 4).Tint = DistantTint;

        var gameNode = Root.AddChild("Game");
        var game = gameNode.Add(new bwxxGame
        {
            cameraController = camera,
            planet = Planet(),
            planetShield = Shield(),
            turret = Turret(),
            rocket = Rocket(),
            enemySpawner = gameNode.Add<bwxxEnemySpawner>(),
            pickupSpawner = gameNode.Add<bwxxPickupSpawner>(),
        });

        game.timeElapsed = Counter(Props.Planet, "").At(Anchor.TopRight);
        game.timeElapsed.FontSize = 28; // narrow, so that ships from above stay visible beside the time
        Pages(
            Panel("保卫星球",
                Drawing(new DefenceDemo(), 900, 400),
                Text("按住飞来的飞船，火箭就去打它！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                Row(Picture(Art.Emoji("red-heart"), 80), game.planetHealthBar = Bar(Theme.Coral, 320)).At(Anchor.TopLeft),
                game.timeElapsed,
                Row(
                    game.rocket.leftButton = ControlButton(Icons.Left),
                    game.rocket.rightButton = ControlButton(Icons.Right)).At(Anchor.BottomLeft),
                game.rocket.fireButton = ControlButton(Art.Emoji("bullseye"), Theme.Amber).WithKey(Key.Space).At(Anchor.BottomRight)),
            game.gameOverUI = Popup("星球躲起来了",
                game.goDefendTime = Text(""),
                game.goHighscoreTime = Text(""),
                Button(Icons.Again, "再玩一次", click: game.Play)));
    }

    bwxxPlanet Planet()
    {
        var planet = Root.AddChild("Planet");
        planet.AddPicture(Props.Planet, 6).With(new CircleCollider { Radius = 2.8f, IsTrigger = true });
        planet.Add(new Body2D { Type = BodyType.Kinematic });
        planet.Add<AnimContr>();
        return planet.Add<bwxxPlanet>();
    }

    Node Shield()
    {
        var shield = Root.AddChild("Planet shield");
        shield.AddPicture(Props.PlanetShield, 8).With(new CircleCollider { IsTrigger = true }); // as large as the picture
        shield.Add(new Body2D { Type = BodyType.Kinematic });
        shield.Add<bwxxPlanetShield>();
        shield.Hide();
        return shield;
    }

    Node Turret()
    {
        var turret = Root.AddChild("Turret");
        var gun = turret.AddChild("Gun").At(0, 3.3f).AddPicture(Props.Turret, 1.9f).Node;
        turret.Add(new bwxxTurret { turretSprite = gun });
        turret.Hide();
        return turret;
    }

    bwxxRocket Rocket()
    {
        // This node rotates in the centre of the planet, and the visible rocket circles around it.
        var pivot = Root.AddChild("Rocket");
        var look = pivot.AddChild("Look").At(0, 5);
        var picture = look.AddChild("Picture").AddPicture(Art.Emoji("rocket"), 2.6f);
        picture.Node.LocalAngle = 45; // lets the rocket point up
        return pivot.Add(new bwxxRocket { rocketSprite = look, IsEnabled = false });
    }
}

namespace Whale.Dichoptic.SpaceShooter;

/// <summary>A spaceship shoots at enemies that fly towards it. The enemies and the bullets are invisible to one eye.</summary>
public sealed class SpaceShooterScene : GameScene
{
    const float ShipY = -3.9f;

    /// <summary>The sky until the child has chosen an eye.</summary>
    protected override Scenery Scenery => SkyFor(Eye.Right);

    protected override void Build()
    {
        Add<Camera>();
        AddPlanet("ringed-planet", width: 2.4f, -7.5f, 1.6f);
        AddPlanet("full-moon", width: 1.3f, 7.9f, -0.6f);

        var game = Add<YzGameManager>();
        game.enemyPrefabs = Templates.Enemies;
        game.powerUpPrefabs = Templates.PowerUps;
        var ship = AddShip(game);
        game.playerController = ship;

        var eyePanel = EyePanel(game.SelectEye, NewDemo(), hiddenObjects: "敌人");
        Pages(
            eyePanel,
            game.startPanel = Panel("宇宙大战",
                NewDemo(),
                Text("戴上红蓝眼镜，飞到敌人下面打掉它们，别被碰到！"),
                Button(Icons.Play, "开始", click: game.Play),
                Row(
                    MusicToggle("YZ_MusicMuted", storesMuted: true),
                    MusicSlider("YZ_MusicVolume", defaultVolume: 0.7f),
                    EffectsToggle("YZ_SFXMuted", storesMuted: true),
                    EffectsSlider("YZ_SFXVolume", defaultVolume: 0.8f))),
            game.gamePanel = Layer(
                Row(game.currentScoreText = Counter(Art.Emoji("star"), "0"), game.reminder = EyeReminder(game)).At(Anchor.TopLeft),
                ship.leftMoveButton = ControlButton(Icons.Left).At(Anchor.BottomLeft),
                ship.rightMoveButton = ControlButton(Icons.Right).At(Anchor.BottomRight)),
            game.gameOverPanel = Popup("游戏结束",
                game.finalScoreText = Text(""),
                game.highScoreText = Text(""),
                Row(
                    Button(Icons.Left, "返回", Theme.Blue, () => eyePanel.Open()),
                    Button(Icons.Again, "再玩一次", click: game.Play))));

        // The eye page and the start page each show a demo of their own.
        static SteeringDemo NewDemo() => Drawing(new SteeringDemo(), 900, 380);
    }

    /// <summary>Returns a sky with faint stars, because bright ones would shine through shapes that only one eye sees.</summary>
    public static Scenery SkyFor(Eye trainedEye) => Scenery.ForTrainedEye(trainedEye) with
    {
        FloatingObjects = FloatingObjects.Stars,
        FloatingObjectSize = 14,
        Drift = new(0, -45),
        StarOpacity = 0.2f,
    };

    static void AddPlanet(string emoji, float width, float x, float y)
    {
        var planet = WorldPicture(Art.Emoji(emoji), width).At(x, y);
        planet.Order = -10;
        planet.Tint = new Color(0.45f, 0.45f, 0.5f, 0.5f);
    }

    YzPlayerController AddShip(YzGameManager game)
    {
        var ship = Root.AddChild("Ship").At(0, ShipY);
        ship.Tag = "Player";
        // The rocket in the picture flies to the upper right.
        ship.AddChild("Look").AddPicture(Art.Emoji("rocket"), 1.5f).Node.LocalAngle = 45;
        ship.Add(new CircleCollider { Radius = 0.3f, IsTrigger = true });
        ship.Add(new Body2D { Type = BodyType.Kinematic });
        return ship.Add(new YzPlayerController { gameManager = game, bulletPrefab = Templates.Bullet });
    }
}

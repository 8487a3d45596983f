namespace Whale.Dichoptic.SpaceShooter;

/// <summary>A spaceship shoots at enemies that fly towards it. The enemies and the bullets are invisible to one eye.</summary>
public sealed class SpaceShooterScene : GameScene
{
    const float ShipHeight = -3.9f;

    protected override Scenery Scenery => Sky(Eye.Right);

    protected override SoundClip Music => Tunes.Adventure;

    protected override void Build()
    {
        Add<Camera>();
        Planet("ringed-planet", 2.4f, -7.5f, 1.6f);
        Planet("full-moon", 1.3f, 7.9f, -0.6f);

        var game = Add<YzGameManager>();
        (game.enemyPrefabs, game.powerUpPrefabs) = (Templates.Enemies, Templates.PowerUps);
        var ship = game.playerController = Ship(game);
        var eyes = EyePanel(game.SelectEye, Drawing(new SteeringDemo(), 900, 380));
        var sounds = Add<YzAudioManager>();
        Pages(
            eyes,
            game.startPanel = Panel("宇宙大战",
                Drawing(new SteeringDemo(), 900, 380),
                Text("戴上红蓝眼镜。停在敌人下面就自动开火，别被碰到！"),
                Button(Icons.Play, "开始", click: game.Play),
                Row(sounds.musicToggle = Toggle("音乐"), sounds.musicSlider = Slider(260), sounds.sfxToggle = Toggle("音效"), sounds.sfxSlider = Slider(260))),
            game.gamePanel = Layer(
                game.currentScoreText = Counter(Art.Emoji("star"), "0").At(Anchor.TopLeft),
                ship.leftMoveButton = HoldButton(Icons.Left).At(Anchor.BottomLeft),
                ship.rightMoveButton = HoldButton(Icons.Right).At(Anchor.BottomRight)),
            game.gameOverPanel = Popup("游戏结束",
                game.finalScoreText = Text(""),
                game.highScoreText = Text(""),
                Row(Button("换只眼睛练", Theme.Blue, () => eyes.Open()), Button(Icons.Again, "再玩一次", click: game.Play))));
    }

    /// <summary>Returns a dark sky. Its stars are faint, because bright ones would shine through shapes that only one eye sees.</summary>
    public static Scenery Sky(Eye trained) =>
        Scenery.NightFor(trained) with { FloatingObjects = FloatingObjects.Stars, FloatingObjectSize = 14, Drift = new(0, -45), StarOpacity = 0.2f };

    YzPlayerController Ship(YzGameManager game)
    {
        var ship = Root.AddChild("Ship").At(0, ShipHeight);
        ship.Tag = "Player";
        ship.AddChild("Look").AddPicture(Art.Emoji("rocket"), 1.5f).Node.LocalAngle = 45;
        ship.With(new CircleCollider { Radius = 0.3f, IsTrigger = true }).With(new Body2D { Type = BodyType.Kinematic });
        return ship.Add(new YzPlayerController { gameManager = game, bulletPrefab = Templates.Bullet });
    }

    static void Planet(string emoji, float width, float x, float y)
    {
        var planet = WorldPicture(Art.Emoji(emoji), width).At(x, y);
        (planet.Order, planet.Tint) = (-10, new Color(0.45f, 0.45f, 0.5f));
    }
}

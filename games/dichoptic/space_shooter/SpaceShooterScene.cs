namespace Whale.Dichoptic.SpaceShooter;

/// <summary>A ship against whatever comes down from space. One eye alone sees the enemies and all that is shot.</summary>
public sealed class SpaceShooterScene : GameScene
{
    const float ShipHeight = -3.9f;

    /// <summary>Dark to both eyes, with stars that fly by.</summary>
    protected override Scenery Scenery { get; } = Scenery.Night with { Flecks = Flecks.Stars, FleckSize = 14, Drift = new(0, -45) };

    protected override SoundClip Music => Tunes.Adventure;

    protected override void Build()
    {
        Add<Camera>();
        Planet("ringed-planet", 2.4f, -9, 1.6f);
        Planet("full-moon", 1.3f, 9.2f, -0.6f);

        var game = Add<YzGameManager>();
        (game.enemyPrefabs, game.powerUpPrefabs) = (Things.Enemies, Things.PowerUps);
        game.playerController = Ship(game);

        var screens = game.uiManager = Root.AddChild("Screens").Add(new YzUIManager { gameManager = game, playerController = game.playerController });
        var sounds = Add<YzAudioManager>();
        screens.selectPanel = EyePanel(screens.SelectEye);
        screens.startPanel = Panel("宇宙大战",
            Drawing(new SteeringExample(), 900, 380),
            Text("戴上红蓝眼镜开飞船。打中敌人，别被碰到！"),
            screens.startGameButton = Button(Signs.Play, "开始"),
            Row(sounds.musicToggle = Toggle("音乐"), sounds.musicSlider = Slider(260), sounds.sfxToggle = Toggle("音效"), sounds.sfxSlider = Slider(260)));
        screens.gamePanel = Layer(
            screens.currentScoreText = Counter(Art.Icon("star"), "0").At(Place.TopLeft),
            screens.leftMoveButton = HoldButton(Signs.Left).At(Place.BottomLeft),
            screens.rightMoveButton = HoldButton(Signs.Right).At(Place.BottomRight));
        screens.gameOverPanel = Popup("游戏结束",
            screens.finalScoreText = Text(""),
            screens.highScoreText = Text(""),
            Row(screens.backToMenuButton = Button("换眼睛", Theme.Blue), screens.restartButton = Button(Signs.Again, "再玩一次")));
        Pages(screens.selectPanel, screens.startPanel, screens.gamePanel, screens.gameOverPanel);
    }

    YzPlayerController Ship(YzGameManager game)
    {
        var ship = Root.AddChild("Ship").At(0, ShipHeight);
        ship.Tag = "Player";
        ship.AddChild("Look").Sprite(Art.Icon("rocket"), 1.5f).Node.Angle = 45;
        ship.With(new CircleCollider { Radius = 0.35f, IsTrigger = true }).With(new Body2D { Moves = Moves.ByHand });
        return ship.Add(new YzPlayerController { gameManager = game, bulletPrefab = Things.Bullet, IsEnabled = false });
    }

    static void Planet(string icon, float width, float x, float y)
    {
        var planet = Sprite(Art.Icon(icon), width).At(x, y);
        (planet.Order, planet.Tint) = (-10, new Color(0.45f, 0.45f, 0.5f));
    }
}

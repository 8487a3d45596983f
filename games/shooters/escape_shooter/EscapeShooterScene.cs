namespace Whale.Shooters.EscapeShooter;

/// <summary>Stars are caught in a ring that turns. The child shoots them out through its openings, and they stay in the sky.</summary>
public sealed class EscapeShooterScene : GameScene
{
    static readonly Template Bullet = new("Bullet", node =>
    {
        node.Sprite(Art.Icon("star"), 0.62f).With(new CircleCollider { Radius = 0.2f, IsTrigger = true }).With(new Body2D { Moves = Moves.ByHand });
        node.Add(new Trail { Width = 0.4f, Seconds = 0.2f, Colors = [Theme.Yellow, Theme.Yellow.WithAlpha(0)] });
        node.Add<TcBullet>();
    });

    protected override Scenery Scenery { get; } = Scenery.Space with { Rise = -60 };
    protected override SoundClip Music => Tunes.Space;

    protected override void Build()
    {
        Add<Camera>();
        Sprite(Art.Icon("ringed-planet"), 3).At(-8, 0.4f);
        Sprite(Art.Icon("full-moon-face"), 2.4f).At(8, -0.6f);
        Root.AddChild("Boundary").Add<TcBoundary>();
        var game = Root.AddChild("Game");
        var ui = game.Add<TcUIManager>();
        game.Add(new TcGameManager { launcher = Launcher(), uiManager = ui });
        Pages(
            ui.startPanel = Panel("逃出去",
                Drawing(new EscapeExample(), 900, 400),
                Text("对准缺口时点一下，让星星飞出去！"),
                ui.startButton = Button(Signs.Play, "开始")),
            ui.gamePanel = Layer(
                ui.scoreText = Counter(Art.Icon("star"), "").At(Place.TopLeft),
                ui.difficultyText = Tag("", Theme.Purple).At(Place.TopRight)));
    }

    TcLauncher Launcher()
    {
        var launcher = Root.AddChild("Launcher");
        launcher.Add(new Line { Points = { new(0, 1.2f), new(0, 3) }, Width = 0.12f, Colors = [Theme.Yellow.WithAlpha(0.8f), Theme.Yellow.WithAlpha(0)] });
        var barrel = launcher.AddChild("Barrel").Sprite(Props.Launcher, 1.9f).Node;
        return launcher.Add(new TcLauncher { bulletPrefab = Bullet, barrel = barrel, firePoint = launcher.AddChild("Muzzle").At(0, 1.1f) });
    }
}

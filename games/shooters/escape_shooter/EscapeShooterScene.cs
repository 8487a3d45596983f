namespace Whale.Shooters.EscapeShooter;

/// <summary>
/// Snakes form a ring around a launcher. The child shoots stars out through the gaps of the ring, and the stars stay in the sky.
/// </summary>
public sealed class EscapeShooterScene : GameScene
{
    static readonly Template Bullet = new("Bullet", node =>
    {
        node.AddPicture(Art.Emoji("star"), 0.62f);
        node.Add(new CircleCollider { Radius = 0.2f, IsTrigger = true });
        node.Add(new Body2D { Type = BodyType.Kinematic });
        node.Add(new Trail { Width = 0.4f, Seconds = 0.2f, Colors = [Theme.Yellow, Theme.Yellow.WithAlpha(0)] });
        node.Add<TcBullet>();
    });

    /// <summary>Dark tint for the scenery on the ground.</summary>
    static readonly Color Dusk = Color.Hex("#A79BE0");

    /// <summary>Objects that stand at the lower edge of the window as scenery.</summary>
    static readonly (string Emoji, float Width, float X)[] GroundObjects =
    [
        ("evergreen-tree", 2, -9.6f),
        ("house-with-garden", 1.9f, -7.8f),
        ("telescope", 1.5f, 6.4f),
        ("evergreen-tree", 1.6f, 7.9f),
        ("evergreen-tree", 2.2f, 10.1f),
    ];

    protected override Scenery Scenery { get; } = Scenery.Space with { HillRise = -60 };
    protected override SoundClip Music => Tunes.Space;

    protected override void Build()
    {
        Add<Camera>();
        WorldPicture(Art.Emoji("ringed-planet"), 3).At(-7.1f, 0.4f);
        WorldPicture(Art.Emoji("full-moon-face"), 2.4f).At(7.4f, -0.6f);
        AddGroundObjects();

        Root.AddChild("Boundary").Add<TcBoundary>();
        var game = Root.AddChild("Game").Add(new TcGameManager { launcher = Launcher() });
        Pages(
            Panel("逃出去",
                Drawing(new EscapeDemo(), 900, 400),
                Text("对准缺口时点一下，让星星飞出去！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Emoji("star"), "").At(Anchor.TopLeft),
                game.difficultyText = Badge("", Theme.Purple).At(Anchor.TopRight)));
    }

    void AddGroundObjects()
    {
        var groundY = VisibleArea.Window(World).Min.Y;
        foreach (var (emoji, width, x) in GroundObjects)
        {
            var picture = WorldPicture(Art.Emoji(emoji), width).At(x, groundY + width / 2 + 0.1f);
            picture.Order = -5;
            picture.Tint = Dusk;
        }
    }

    TcLauncher Launcher()
    {
        var launcher = Root.AddChild("Launcher");
        // A line from the muzzle shows in which direction the next star will fly.
        launcher.Add(new Line
        {
            Points = { new(0, 1.7f), new(0, 3) },
            Width = 0.12f,
            Colors = [Theme.Yellow.WithAlpha(0.8f), Theme.Yellow.WithAlpha(0)],
        });
        var barrel = launcher.AddChild("Barrel").AddPicture(Props.Launcher, 2.7f).Node;
        var muzzle = launcher.AddChild("Muzzle").At(0, 1.5f);
        return launcher.Add(new TcLauncher { bulletPrefab = Bullet, barrel = barrel, firePoint = muzzle });
    }
}

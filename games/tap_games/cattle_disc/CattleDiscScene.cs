namespace Whale.TapGames.CattleDisc;

/// <summary>A green little planet in space. Cows jump out of its middle and walk around it.</summary>
public sealed class CattleDiscScene : GameScene
{
    static readonly Template Cow = new("Cow", node =>
    {
        var look = node.AddChild("Look");
        look.Sprite(Art.Icon("cow"), 1.05f).Order = 3;
        look.LocalScale = new(-1, 1, 1); // the way it walks
        node.With(new CircleCollider { Radius = 0.33f, IsTrigger = true }).With(new Body2D { Moves = Moves.ByHand }).Add<NiCattleController>();
    });

    protected override Scenery Scenery { get; } = Scenery.Space with { Far = Color.Clear, Near = Color.Clear };
    protected override SoundClip Music => Tunes.Farm;

    protected override void Build()
    {
        Add<Camera>().HalfHeight = 3.6f;
        Float("full-moon-face", -5.6f, 0.9f, 1.7f);
        Float("ringed-planet", 5.4f, 1.3f, 2);
        Float("flying-saucer", -5.2f, -2.1f, 1.4f);

        var field = Root.AddChild("NiGameScene");
        var disc = Root.AddChild("Disc").Add<NiDiscController>();
        disc.Node.Sprite(Props.Planet, 4.1f).Order = 1;
        var next = Root.AddChild("Next cow");
        next.Sprite(Art.Icon("cow-face"), 1).Order = 2;

        var ui = Add<NiUIManager>();
        var launcher = field.Add(new NiSpawnController { cattlePrefab = Cow, discController = disc, next = next });
        var game = field.Add(new NiGameManager { ui = ui, launcher = launcher });
        launcher.game = game;
        Pages(
            ui.startPanel = Panel("小牛上星球",
                Drawing(new CowExample(), 900, 420),
                Text("点一下，小牛就跳出来。别撞到别的小牛！"),
                ui.startButton = Button(Signs.Play, "开始")),
            ui.gamePanel = Layer(
                ui.scoreText = Counter(Art.Icon("cow-face"), "").At(Place.TopLeft),
                ui.comboText = Counter(Art.Icon("fire"), "").At(Place.TopRight),
                launcher.shootButton = HoldButton(Signs.Up, Theme.Green).WithKey(Key.Space).At(Place.BottomRight)),
            ui.gameOverPanel = Popup("小牛撞到一起了！",
                ui.finalText = Title(""),
                ui.restartButton = Button(Signs.Again, "再试一次")));
    }

    static void Float(string icon, float x, float y, float size) =>
        Sprite(Art.Icon(icon), size).At(x, y).MoveBy(new(0, 0.2f), 2 + size).Ease(Ease.InOut).Swing().Repeat();
}

namespace Whale.TapGames.CattleDisc;

/// <summary>A small green planet in space. Cows jump out of its middle and walk around it.</summary>
public sealed class CattleDiscScene : GameScene
{
    static readonly Template Cow = new("Cow", node =>
    {
        var look = node.AddChild("Look");
        look.AddPicture(Art.Emoji("cow"), 1.05f).Order = 3;
        look.LocalScale = new(-1, 1, 1); // so that the cow faces the direction in which it walks
        node.Add(new CircleCollider { Radius = 0.33f, IsTrigger = true });
        node.Add(new Body2D { Type = BodyType.Kinematic });
        node.Add<NiCattleController>();
    });

    protected override Scenery Scenery { get; } = Scenery.Space with { FarHillColor = Color.Clear, NearHillColor = Color.Clear };
    protected override SoundClip Music => Tunes.Farm;

    protected override void Build()
    {
        Add<Camera>().HalfHeight = 3.6f;
        // The background: objects that float up and down.
        Float("full-moon-face", x: -5.6f, y: 0.9f, width: 1.7f);
        Float("ringed-planet", x: 5.4f, y: 1.3f, width: 2);
        Float("flying-saucer", x: -5.2f, y: -2.1f, width: 1.4f);

        var planet = Root.AddChild("Planet");
        planet.AddPicture(Props.Planets[0], 4.1f).Order = 1;
        var nextCow = Root.AddChild("Next cow");
        nextCow.AddPicture(Art.Emoji("cow-face"), 1).Order = 2;

        var herd = Root.AddChild("Cows");
        var game = herd.Add(new NiGameManager { planet = planet });
        game.launcher = herd.Add(new NiSpawnController { cattlePrefab = Cow, game = game, nextCow = nextCow });
        Pages(
            Panel("小牛上星球",
                Drawing(new CowDemo(), 900, 420),
                Text("点一下，小牛就跳出来。别撞到别的小牛！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Emoji("cow-face"), "").At(Anchor.TopLeft),
                game.comboText = Counter(Art.Emoji("fire"), "").At(Anchor.TopRight),
                game.launcher.shootButton = ControlButton(Icons.Up, Theme.Green).WithKey(Key.Space).At(Anchor.BottomRight)),
            game.gameOverPanel = Popup("小牛撞到一起了！",
                game.finalText = Title(""),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }

    /// <summary>Adds a picture that floats up and down in the background.</summary>
    static void Float(string emoji, float x, float y, float width)
    {
        var picture = WorldPicture(Art.Emoji(emoji), width).At(x, y);
        var seconds = 2 + width; // Larger objects float more slowly.
        picture.MoveBy(new(0, 0.2f), seconds).Ease(Ease.InOut).PingPong().Repeat();
    }
}

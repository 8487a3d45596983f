namespace Whale.TapGames.MoleTapping;

/// <summary>A game in which the child taps moles that pop up from fifteen holes in a vegetable garden.</summary>
public sealed class MoleTappingScene : GameScene
{
    static readonly (string Emoji, float X, float Y, float Size)[] Plants =
    [
        ("sunflower", -4.6f, 1.1f, 1.5f), ("tulip", -3.3f, 0.7f, 0.9f), ("carrot", -4.7f, -0.5f, 0.9f), ("mushroom", -3.9f, -2.8f, 0.7f),
        ("sunflower", 4.6f, 1, 1.5f), ("leafy-green", 3.2f, 0.9f, 1), ("ear-of-corn", 4.7f, -0.6f, 1), ("tulip", 3.6f, -2.8f, 0.8f),
        ("tulip", -6.2f, 0.2f, 0.9f), ("ear-of-corn", 6.3f, 0.4f, 1),
    ];

    static readonly Template Hole = new("MoleHole", node =>
    {
        node.AddPicture(Props.Hole, 1.45f);
        node.AddChild("Front").AddPicture(Props.HoleFront, 1.45f);
        // The collider also covers the mole above the hole.
        node.Add(new BoxCollider2D { Size = new(1.5f, 1.5f), Offset = new(0, 0.45f), IsTrigger = true });
    });

    protected override Scenery Scenery { get; } = Scenery.Meadow with { HillRise = 720 };
    protected override SoundClip Music => Tunes.Farm;

    protected override void Build()
    {
        var camera = Add<Camera>().At(0, -0.25f);
        camera.HalfHeight = 3.1f;
        foreach (var (emoji, x, y, size) in Plants) WorldPicture(Art.Emoji(emoji), size).At(x, y);

        var hammer = Root.AddChild("Hammer").Add<Hammer>();
        hammer.Node.AddChild("Look").At(0.45f, 0.35f).AddPicture(Art.Emoji("hammer"), 1.1f).Order = 20;
        var game = Root.AddChild("Garden").Add(new MoGameManager
        {
            moleHolePrefab = Hole,
            molePrefab = Mole("Mole", Props.Mole),
            specialMolePrefab = Mole("Golden mole", Props.GoldenMole),
            hammer = hammer,
        });
        Pages(
            Panel("打地鼠",
                Drawing(new MoleDemo(), 900, 400),
                Text("地鼠钻出来了，快敲它！敲中金色的，分数翻倍。"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Emoji("star"), "0").At(Anchor.TopLeft)));
    }

    static Template Mole(string name, Art look) => new(name, node =>
    {
        var body = node.AddChild("Look").At(0, 0.41f);
        body.AddPicture(look, 1.1f);
        body.LocalAngle = 5;
        body.TurnTo(-5, 0.45f).Ease(Ease.InOut).PingPong().Repeat();
        node.Add<MoMole>();
    });
}

namespace Whale.TapGames.FrogTongue;

/// <summary>A pond from above: the frog on its leaf in the middle, and a ring of insects around it.</summary>
public sealed class FrogTongueScene : GameScene
{
    static readonly Scenery Pond = new(
        TopColor: Color.Hex("#7ADCD3"),
        BottomColor: Color.Hex("#2A9DB5"),
        FarHillColor: Color.Clear,
        NearHillColor: Color.Clear,
        FloatingObjects.Bubbles,
        FloatingObjectSize: 120,
        Drift: new Vector2(7, 3));

    static readonly (float X, float Y, float Size, bool HasFlower)[] Plants =
    [
        (-5.8f, -3.6f, 2.8f, true), (-3.4f, 4.5f, 1.9f, false), (-10.3f, 1.1f, 2.2f, false),
        (10.2f, -3.7f, 2.7f, false), (6.9f, -3.8f, 2.1f, true), (3.9f, 4.5f, 1.7f, false), (10.4f, 1.4f, 2.4f, true),
    ];

    /// <summary>A tongue with a length of 1. <see cref="zhcTongue"/> stretches it.</summary>
    static readonly Template Tongue = new("Tongue", node =>
    {
        var line = node.Add(new Line { Width = 0.3f, Colors = [Theme.Pink], Order = 2 });
        line.Points.Add(new(0, -0.5f));
        line.Points.Add(new(0, 0.5f));
        node.Add(new Body2D { Type = BodyType.Kinematic });
        node.Add(new BoxCollider2D { Size = new(0.3f, 1), IsTrigger = true });
        node.Add<zhcTongue>();
    });

    protected override Scenery Scenery => Pond;
    protected override SoundClip Music => Tunes.Jungle;

    protected override void Build()
    {
        AddWater();
        var field = Root.AddChild("Insects"); // The game adds the insects to its own node.
        WorldPicture(Props.Leaf, 4).Node.LocalAngle = 160; // the leaf on which the frog sits
        var frog = AddFrog();
        var game = field.Add(new zhcGameManager
        {
            frog = frog,
            insects = [Insect("butterfly"), Insect("lady-beetle"), Insect("beetle", rotates: true), Insect("fly"), Insect("honeybee")],
            bomb = new Template("Bomb", node => AddPrey(node, "bomb", new zhcInsect { IsBomb = true })),
        });
        Pages(
            Panel("青蛙吐舌头",
                Drawing(new FrogDemo(), 900, 400),
                Text("青蛙快对准小虫时，点一下屏幕！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Emoji("lady-beetle"), "0").At(Anchor.TopLeft),
                RestartButton(game.Play).At(Anchor.BottomLeft)));
    }

    /// <summary>Adds ripples, carp and water lilies.</summary>
    void AddWater()
    {
        AddRipple(4);
        AddRipple(6.5f);
        AddRipple(9.5f);
        AddCarp(new(-8, -1.6f), radius: 1.5f, secondsPerCircle: 17);
        AddCarp(new(8, 1.4f), radius: 1.7f, secondsPerCircle: 21);
        foreach (var (x, y, size, hasFlower) in Plants)
        {
            var leaf = WorldPicture(Props.Leaf, size).At(x, y);
            leaf.Node.LocalAngle = x * 50; // any angle that differs from leaf to leaf
            if (hasFlower) WorldPicture(Art.Emoji("lotus"), size * 0.62f).At(x + size * 0.1f, y);
        }
    }

    void AddRipple(float radius)
    {
        var ripple = Root.AddChild("Ripple").Add(new Line { Width = 0.09f, Colors = [Theme.White.WithAlpha(0.28f)], HasRoundEnds = false });
        for (var angle = 0; angle <= 360; angle += 5) ripple.Points.Add(Angles.Direction(angle) * radius);
        ripple.ScaleTo(1.04f, 2).Ease(Ease.InOut).PingPong().Repeat();
    }

    /// <summary>Adds a carp that swims in circles.</summary>
    void AddCarp(Vector2 center, float radius, float secondsPerCircle)
    {
        var path = Root.AddChild("Carp path").At(center.X, center.Y);
        path.AddChild("Carp").At(radius, 0).AddPicture(Props.Carp, 0.75f);
        path.TurnBy(360, secondsPerCircle).Ease(Ease.Linear).Repeat();
    }

    static zhcFrog AddFrog()
    {
        var look = WorldPicture(Props.Frog, 2.9f);
        look.Order = 3;
        var aim = look.Node.AddChild("Aim").Add(new Line { Width = 0.16f, Texture = Props.Dot, HasRoundEnds = false });
        aim.Points.Add(new(0, 1.5f));
        return look.Node.Add(new zhcFrog { tongue = Tongue, aim = aim });
    }

    static Template Insect(string emoji, bool rotates = false) =>
        new(emoji, node => AddPrey(node, emoji, new zhcInsect { shouldRotate = rotates }));

    /// <summary>Turns a node into an object that the tongue can catch.</summary>
    static void AddPrey(Node node, string emoji, zhcInsect insect)
    {
        node.AddPicture(Art.Emoji(emoji), 1.5f).Order = 1;
        // The tongue misses the bomb more easily than an insect.
        node.Add(new CircleCollider { Radius = insect.IsBomb ? 0.5f : 0.75f, IsTrigger = true });
        node.Add(insect);
    }
}

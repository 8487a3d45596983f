namespace Whale.Jumps.FallingFloors;

/// <summary>The floors don't fall, but rise through the sky. A panda with an umbrella glides down from one to the next.</summary>
public sealed class FallingFloorsScene : GameScene
{
    /// <summary>A sky without hills, in which the clouds drift up.</summary>
    static readonly Scenery Sky = Scenery.Meadow with
    {
        FarHillColor = Color.Clear,
        NearHillColor = Color.Clear,
        Drift = new(0, 40),
    };

    static readonly Template Coin = new("Coin", node =>
    {
        node.AddPicture(Art.Emoji("coin"), 1.1f);
        // The radius is large because the panda's picture is wider than its collider. The panda should take a coin when the two pictures
        // touch.
        node.Add(new CircleCollider { Radius = 0.75f, IsTrigger = true });
        node.Add<NsCoin>();
    });

    protected override Scenery Scenery => Sky;

    protected override void Build()
    {
        AddSpikes();
        var player = AddPlayer();
        var generator = Root.AddChild("Platforms").Add(new NsPlatformGenerator
        {
            normal = Platform<NsPlatform>(Props.Plank),
            moving = Platform<NsMovingPlatform>(Props.SlidingPlank),
            deadly = Platform<NsDeadlyPlatform>(Props.Thistle),
            bouncy = Platform<NsBouncyPlatform>(Props.Cushion),
        });
        player.platforms = generator;
        // The game's node is called "Coins", because the coins will be its children.
        var game = Root.AddChild("Coins").Add(new NsGameManager { player = player, platformGenerator = generator, coin = Coin });
        AddBamboo(generator);

        Pages(
            Panel("熊猫下楼",
                Drawing(new WalkingDemo(), 900, 420),
                Text("带熊猫一层层往下走，别被顶到最上面！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                Column(
                    Picture(Art.Emoji("ladder"), 90),
                    game.scoreText = Badge("", Theme.Purple),
                    Picture(Art.Emoji("coin"), 90),
                    game.coinText = Badge("", Theme.Purple)).At(Anchor.Left),
                player.leftButton = ControlButton(Icons.Left).At(Anchor.BottomLeft),
                player.rightButton = ControlButton(Icons.Right).At(Anchor.BottomRight)),
            game.gameOverPanel = Popup("这次走到这儿！",
                game.finalScoreText = Title(""),
                game.finalCoinText = Text(""),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }

    static void AddSpikes()
    {
        for (var x = -11; x <= 11; x += 2) WorldPicture(Props.Spikes, 2.05f).At(x, NsPlayer.Top - 0.25f).Order = 3;
        WorldPicture(Props.Ceiling, 24).At(0, NsPlayer.Top + 2.95f).Order = 3;
    }

    NsPlayer AddPlayer()
    {
        var figure = Figure(Art.Emoji("panda"), Theme.Coral, NsPlayer.Height);
        figure.Order = 2;
        var umbrella = figure.Node.AddChild("Umbrella").At(0, 1.15f);
        umbrella.AddPicture(Art.Emoji("umbrella"), 1.7f).Order = 1;
        figure.Node.Add(new BoxCollider2D { Size = new(0.3f, NsPlayer.Height), Friction = 0 });
        figure.Node.Add(new Body2D { CanRotate = false });
        return figure.Node.Add(new NsPlayer { figure = figure, umbrella = umbrella });
    }

    static Template Platform<T>(Art art) where T : NsPlatform, new() => new(typeof(T).Name, node =>
    {
        node.AddChild("Look").AddPicture(art, NsPlatform.Width);
        node.Add(new BoxCollider2D { Size = new(NsPlatform.Width, NsPlatform.Thickness), Friction = 0 });
        node.Add(new Body2D { Type = BodyType.Kinematic });
        node.Add<T>();
    });

    /// <summary>Adds a column of bamboo at each edge of the screen.</summary>
    static void AddBamboo(NsPlatformGenerator generator)
    {
        const float halfScreenHeight = 5;
        var edgeX = halfScreenHeight * Screen.Size.X / Screen.Size.Y;
        var width = Bamboo.Length * Props.Bamboo.Size.X / Props.Bamboo.Size.Y;
        foreach (var x in (ReadOnlySpan<float>)[-edgeX, edgeX])
        {
            for (var piece = 0; piece < Bamboo.Pieces; piece++)
            {
                var y = (piece - Bamboo.Pieces / 2) * Bamboo.Length;
                var bamboo = WorldPicture(Props.Bamboo, width).At(x, y);
                bamboo.Order = -1;
                bamboo.Node.Add(new Bamboo { platforms = generator });
            }
        }
    }
}

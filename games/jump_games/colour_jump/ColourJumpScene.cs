namespace Whale.Jumps.ColourJump;

/// <summary>
/// A jellyfish swims up through the sea, past other animals, until one of them touches it. In spite of the scene's name, colours don't
/// matter.
/// </summary>
public sealed class ColourJumpScene : GameScene
{
    /// <summary>Kinds of obstacles from easy to hard, and the height of each.</summary>
    static readonly (Template Kind, float Height)[] Obstacles =
    [
        (new("Pufferfish", node => AddPufferfish(node, y: 0)), 1.6f),
        (new("Crab", node => AddCrab(node, side: 1)), 1.6f),
        (new("Crab", node => AddCrab(node, side: -1)), 1.6f),
        (new("Urchins", node => AddUrchinRing(node, urchinCount: 2, initialSpeed: 90, maxSpeed: 180)), 5.6f),
        (new("Two pufferfish", AddTwoPufferfish), 3.6f),
        (new("Urchins", node => AddUrchinRing(node, urchinCount: 3, initialSpeed: -50, maxSpeed: -120)), 5.6f),
    ];

    protected override SoundClip Music => Tunes.CalmSea;

    protected override void Build()
    {
        var platform = WorldPicture(Props.Rock, 6).At(0, -4.6f);
        platform.With(new BoxCollider2D { Size = new(4, 1) });

        var player = AddPlayer();
        var camera = Add<Camera>();
        camera.HalfHeight = 4.4f;
        // The camera is far ahead, so that the child sees all urchins of a ring before the jellyfish swims into it.
        var cameraFollower = camera.Node.Add(new CameraFollower { Target = player.Node, Offset = new(0, 3, 0), Lag = 0.15f });
        var spawner = Root.AddChild("Obstacles").Add(new Spawner { obstacles = Obstacles, camera = camera.Node });
        var game = Root.Add(new Manager { playerMovement = player, spawner = spawner, mainCamera = cameraFollower });
        player.manager = game;
        var settings = Root.Add<SettingsButton>();

        Pages(
            Panel("水母跳跳",
                Drawing(new SwimmingDemo(), 900, 420),
                Text("点一下，往上游一点。别碰到别的动物！"),
                Row(
                    settings.soundToggleButton = Button(Art.Icon("speaker"), "", Theme.Purple),
                    Button(Icons.Play, "开始", click: game.Play),
                    game.startHighScoreText = Text(""))),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Emoji("star"), "").At(Anchor.TopLeft)),
            game.gameOverUI = Popup("哎呀，碰到了！",
                game.finalText = NumberLabel(""),
                game.highScoreText = Text(""),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }

    /// <summary>Adds the jellyfish.</summary>
    Player AddPlayer()
    {
        var player = Root.AddChild("Player");
        var look = player.AddChild("Look");
        look.AddPicture(Props.Jellyfish, 1.7f).Order = 2;
        player.Add(new Trail
        {
            Seconds = 0.5f,
            Width = 0.5f,
            EndWidth = 0.05f,
            Colors = [Color.White.WithAlpha(0.5f), Color.White.WithAlpha(0)],
        });
        player.Add(new CircleCollider { Radius = 0.5f });
        player.Add(new Body2D { CanRotate = false });
        return player.Add(new Player { look = look });
    }

    // ---- Obstacles ----

    /// <summary>Adds a pufferfish that swims back and forth.</summary>
    static void AddPufferfish(Node node, float y)
    {
        var fish = AddAnimal(node, Props.Pufferfish, 1.7f);
        fish.LocalPosition2D = new(0, y);
        const float maxDistanceFromMiddle = 4.5f;
        // This component also moves the fish to a random horizontal position, where it starts.
        fish.Add(new HorizontalMovement { initialSpeed = 1, maxSpeed = 2.6f, constraintValue = maxDistanceFromMiddle });
    }

    static void AddTwoPufferfish(Node node)
    {
        AddPufferfish(node.AddChild("Lower"), y: -1);
        AddPufferfish(node.AddChild("Upper"), y: 1);
    }

    /// <summary>Adds a crab that comes from one side of the screen to the middle, and then returns.</summary>
    /// <param name="side">1 if the crab comes from the right, and -1 if it comes from the left.</param>
    static void AddCrab(Node node, int side)
    {
        // ObstacleMovement always moves the crab in from the right, so the node is mirrored for a crab from the left.
        node.LocalScale = new(side, 1, 1);
        var crab = AddAnimal(node, Art.Emoji("crab"), 1.8f);
        var movement = crab.Add(new ObstacleMovement { initialSpeed = 1, maxSpeed = 2.6f });
        crab.LocalPosition2D = new(movement.startX, 0);
    }

    /// <summary>Adds a rotating ring of sea urchins. The speeds are in degrees per second.</summary>
    static void AddUrchinRing(Node node, int urchinCount, float initialSpeed, float maxSpeed)
    {
        const float ringRadius = 2.3f;
        node.Add(new Rotator { initialSpeed = initialSpeed, maxSpeed = maxSpeed });
        for (var i = 0; i < urchinCount; i++)
        {
            var angle = i * 360f / urchinCount;
            var urchin = AddAnimal(node, Props.Urchin, 1.1f);
            urchin.LocalPosition2D = Angles.Direction(angle) * ringRadius;
        }
    }

    static Node AddAnimal(Node parent, Art art, float width)
    {
        var animal = parent.AddChild("Animal");
        animal.AddPicture(art, width).Order = 1;
        animal.Add(new CircleCollider { Radius = width * 0.42f, IsTrigger = true });
        return animal;
    }
}

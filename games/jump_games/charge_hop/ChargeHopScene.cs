namespace Whale.Jumps.ChargeHop;

/// <summary>A rabbit hops from block to block over the sea. The longer the child presses, the further the rabbit hops.</summary>
public sealed class ChargeHopScene : GameScene
{
    const float CameraDistance = 20;

    /// <summary>
    /// The next block lies either along the x axis or along the z axis. The camera looks between the two, so it is turned by this many
    /// degrees.
    /// </summary>
    const float CameraYaw = 45;

    protected override SoundClip Music => Tunes.Playful;

    protected override void Build()
    {
        Add<Sky>();
        // Moves from block to block, together with the camera and the swimmers.
        var cameraGroup = Root.AddChild("CameraGroup");
        AddCamera(cameraGroup);
        AddSea();
        foreach (var (emoji, right, ahead) in Props.Swimmers) AddSwimmer(cameraGroup, emoji, right, ahead);

        var platforms = Root.AddChild("Platforms").Add<PlatformManager>();
        var player = Root.AddChild("Player").Add(new Player { platforms = platforms });
        player.Node.UniformScale = 0.75f;
        player.landingMark = Root.AddChild("Mark").Add(new Model { Mesh = Props.MissMark });
        player.chargeSound = player.Node.Add(new SoundSource { Clip = Sounds.Charging, Loops = true, Volume = 0.6f });
        player.Node.Add(new Animal { Kind = AnimalKind.Rabbit });
        var game = Root.Add(new GameManager { platforms = platforms, player = player, cameraGroup = cameraGroup });

        Pages(
            Panel("小兔蹦蹦",
                Drawing(new ChargingDemo(), 900, 420),
                Text("按住不放，小兔越蹲越低。松开手，它就跳过去！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Emoji("star"), "").At(Anchor.TopLeft),
                player.jumpButton = ControlButton(Icons.Up).WithKey(Key.Space).At(Anchor.BottomRight)));
    }

    void AddCamera(Node cameraGroup)
    {
        var camera = Add<Camera>();
        camera.Node.SetParent(cameraGroup);
        camera.IsPerspective = true;
        camera.FieldOfView = 24;
        camera.Node.LocalRotation = Angles.FromEuler(33, CameraYaw, 0);
        // The camera looks between the two possible positions of the next block.
        var target = new Vector3(1.5f, 0, 1.5f);
        var viewDirection = Vector3.Transform(Vector3.UnitZ, camera.Node.LocalRotation);
        camera.Node.LocalPosition = target - viewDirection * CameraDistance;
    }

    void AddSea()
    {
        var sea = Root.AddChild("Sea");
        sea.LocalPosition = new(0, Platform.SeaLevel, 0);
        sea.LocalScale = new(Props.SeaWidth, 1, Props.SeaWidth);
        sea.Add(new Model { Mesh = Mesh.Plane, Material = Props.Sea });
    }

    /// <param name="right">Offset from the rabbit's block to the right, as seen by the camera.</param>
    /// <param name="ahead">Offset from the rabbit's block away from the camera.</param>
    static void AddSwimmer(Node cameraGroup, string emoji, float right, float ahead)
    {
        var swimmer = cameraGroup.AddChild("Swimmer");
        swimmer.LocalRotation = Angles.FromEuler(0, CameraYaw, 0);
        swimmer.LocalPosition = Vector3.Transform(new(right, Platform.SeaLevel + 0.5f, ahead), swimmer.LocalRotation);
        swimmer.AddPicture(Art.Emoji(emoji), 1.8f).IsMirrored = right < 0;
        // Each swimmer has its own rhythm.
        var bobSeconds = 1 + ahead / 20;
        swimmer.MoveBy(new(0, 0.2f), bobSeconds).Ease(Ease.InOut).PingPong().Repeat();
    }
}

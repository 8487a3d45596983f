namespace Whale.Jumps.ChargeHop;

/// <summary>A rabbit hops from block to block over the sea. The longer the child presses, the further the rabbit hops.</summary>
public sealed class ChargeHopScene : GameScene
{
    protected override SoundClip Music => Tunes.Playful;

    protected override void Build()
    {
        Add<Sky>();
        var view = Root.AddChild("CameraGroup");
        var camera = Add<Camera>();
        camera.Node.SetParent(view);
        camera.IsPerspective = true;
        camera.FieldOfView = 24;
        camera.Node.LocalRotation = Angles.FromEuler(33, 45, 0);
        camera.Node.LocalPosition = new Vector3(1.5f, 0, 1.5f) - Vector3.Transform(Vector3.UnitZ, camera.Node.LocalRotation) * 20;
        var sea = Root.AddChild("Sea");
        (sea.LocalPosition, sea.LocalScale) = (new(0, Platform.SeaLevel, 0), new(Props.SeaWidth, 1, Props.SeaWidth));
        sea.Add(new Model { Mesh = Mesh.Plane, Material = Props.Sea });

        foreach (var (emoji, right, ahead) in Props.Swimmers)
        {
            var swimmer = view.AddChild("Swimmer");
            swimmer.LocalRotation = Angles.FromEuler(0, 45, 0);
            swimmer.LocalPosition = Vector3.Transform(new(right, Platform.SeaLevel + 0.5f, ahead), swimmer.LocalRotation);
            swimmer.AddPicture(Art.Emoji(emoji), 1.8f).IsMirrored = right < 0;
            swimmer.MoveBy(new(0, 0.2f), 1 + ahead / 20).Ease(Ease.InOut).PingPong().Repeat();
        }

        var platforms = Root.AddChild("Platforms").Add<PlatformManager>();
        var player = Root.AddChild("Player").Add(new Player { platforms = platforms });
        player.Node.UniformScale = 0.75f;
        player.mark = Root.AddChild("Mark").Add(new Model { Mesh = Props.Mark });
        player.chargeSound = player.Node.Add(new SoundSource { Clip = Sounds.Charging, Loops = true, Volume = 0.6f });
        player.Node.Add(new Animal { Kind = AnimalKind.Rabbit });
        var game = Root.Add(new GameManager { platforms = platforms, player = player, cameraGroup = view });
        Pages(
            Panel("小兔蹦蹦",
                Drawing(new ChargingDemo(), 900, 420),
                Text("按住不放，小兔越蹲越低。松开手，它就跳过去！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Emoji("star"), "").At(Anchor.TopLeft),
                player.jumpButton = HoldButton(Icons.Up).WithKey(Key.Space).At(Anchor.BottomRight)));
    }
}

namespace Whale.TapGames.RisingBall;

/// <summary>Platforms rise around a tower in the sea. The child turns the tower, so that the ball falls from gap to gap.</summary>
public sealed class RisingBallScene : GameScene
{
    /// <summary>Animals in the sea. Each one swims back and forth between <c>X</c> and <c>X + Drift</c>.</summary>
    static readonly (string Emoji, float X, float Y, float Drift)[] Swarm =
    [
        ("tropical-fish", -7.5f, -1, 1.6f), ("blowfish", 7.2f, -3.2f, -1.4f), ("octopus", -6.4f, -5, 0.8f),
        ("fish", 6.4f, 0.2f, 1.5f), ("jellyfish", 8.6f, -5.4f, -0.6f),
    ];

    protected override SoundClip Music => Tunes.Shanty;

    protected override void Build()
    {
        var surroundings = Root.AddChild("Field");
        AddSwarm(surroundings);

        var camera = Add<Camera>();
        camera.IsPerspective = true;
        camera.Node.Rotation = Angles.FromEuler(19, 0, 0);
        // The surroundings move down with the ball, but not up and down when it bounces. So the camera follows them instead of the ball.
        var cameraFollower = new CameraFollower { Target = surroundings, Offset = new(0, 0.9f, -7.1f), Lag = 0.4f };
        camera.Node.Add(cameraFollower);

        var spikes = AddSpikes(surroundings);
        var tower = Root.AddChild("Tower");
        AddPillar(surroundings);

        // The component Player is both the ball and the game.
        var game = Root.AddChild("Ball").Add(new Player
        {
            surroundings = surroundings,
            spikes = spikes,
            cameraFollower = cameraFollower,
            platformManager = tower.Add<pingtai>(),
            tower = tower.Add<Rotate>(),
        });
        var ballLook = game.Node.AddChild("Look");
        ballLook.UniformScale = Player.Radius * 2;
        ballLook.Add(new Model { Mesh = Mesh.Sphere, Tint = Theme.Pink });

        game.PausePanel = Popup("暂停", Row(
            Button(Icons.Again, "重新开始", Theme.Blue, game.Play),
            Button(Icons.Play, "继续", click: game.Resume)));
        Pages(
            Panel("小球往下跳",
                Drawing(new TurningDemo(), 900, 420),
                Text("左右拖动，让小球从缺口掉下去。别碰红色！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(game.textScore = Counter(Art.Emoji("star"), "").At(Anchor.TopLeft)),
            game.PausePanel,
            game.overPanel = Popup("碰到红色啦！",
                game.finalText = NumberLabel(""),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }

    static void AddSwarm(Node surroundings)
    {
        foreach (var (emoji, x, y, drift) in Swarm)
        {
            var fish = surroundings.AddChild("Fish");
            fish.LocalPosition = new(x, y, 4);
            fish.AddPicture(Art.Emoji(emoji), 1.7f);
            fish.MoveBy(new(drift, 0.3f), 3).Ease(Ease.InOut).PingPong().Repeat();
        }
    }

    /// <summary>Adds a red ring whose lower spikes end at the origin of <paramref name="surroundings"/>.</summary>
    static Node AddSpikes(Node surroundings)
    {
        var spikes = surroundings.AddChild("Dstroy");
        spikes.LocalPosition = new(0, Props.Thickness / 2 + Props.SpikeLength, 0);
        PlatformPart[] redParts = [.. Enumerable.Repeat(PlatformPart.Red, Platform.PartCount)];
        // There are no harmless parts, so their material doesn't matter.
        spikes.Add(new Platform { Parts = redParts, HarmlessMaterial = Props.RedMaterial });
        return spikes;
    }

    static void AddPillar(Node surroundings)
    {
        var pillar = surroundings.AddChild("Pillar");
        pillar.LocalScale = new(1.4f, 40, 1.4f);
        pillar.Add(new Model { Mesh = Mesh.Cylinder, Material = Props.Pillar });
    }
}

namespace Whale.TapGames.RisingBall;

/// <summary>Platforms rise around a tower in the sea. The child turns the tower, so that the ball falls from gap to gap.</summary>
public sealed class RisingBallScene : GameScene
{
    static readonly (string Fish, float X, float Y, float Drift)[] Swarm =
        [("tropical-fish", -7.5f, -1, 1.6f), ("blowfish", 7.2f, -3.2f, -1.4f), ("octopus", -6.4f, -5, 0.8f), ("fish", 6.4f, 0.2f, 1.5f), ("jellyfish", 8.6f, -5.4f, -0.6f)];

    protected override SoundClip Music => Tunes.Shanty;

    protected override void Build()
    {
        var field = Root.AddChild("Field");
        foreach (var (fish, x, y, direction) in Swarm)
        {
            var node = field.AddChild("Fish");
            node.LocalPosition = new(x, y, 4);
            node.AddPicture(Art.Emoji(fish), 1.7f);
            node.MoveBy(new(direction, 0.3f), 3).Ease(Ease.InOut).PingPong().Repeat();
        }
        var camera = Add<Camera>();
        camera.IsPerspective = true;
        camera.Node.Rotation = Angles.FromEuler(19, 0, 0);
        var view = camera.Node.Add(new CameraFollower { Target = field, Offset = new(0, 0.9f, -7.1f), Lag = 0.4f });

        var ceiling = field.AddChild("Dstroy");
        ceiling.LocalPosition = new(0, Props.Thickness / 2 + Props.SpikeLength, 0);
        ceiling.Add(new Platform { Parts = [.. Enumerable.Repeat(PlatformPart.Enmy, Platform.Count)], Bar = Props.Enemy });
        var tower = Root.AddChild("Tower");
        var pillar = field.AddChild("Pillar");
        pillar.LocalScale = new(1.4f, 40, 1.4f);
        pillar.Add(new Model { Mesh = Mesh.Cylinder, Material = Props.Pillar });

        var ball = Root.AddChild("Ball").Add(new Player { field = field, spikes = ceiling, view = view, platforms = tower.Add<pingtai>(), tower = tower.Add<Rotate>() });
        var look = ball.Node.AddChild("Look");
        look.UniformScale = Player.Radius * 2;
        look.Add(new Model { Mesh = Mesh.Sphere, Tint = Theme.Pink });
        ball.PausePanel = Popup("暂停", Row(
            Button(Icons.Again, "重新开始", Theme.Blue, ball.Play),
            Button(Icons.Play, "继续", click: ball.Resume)));
        Pages(
            Panel("小球往下跳",
                Drawing(new TurningDemo(), 900, 420),
                Text("左右拖动，让小球从缺口掉下去。别碰红色！"),
                Button(Icons.Play, "开始", click: ball.Play)),
            ball.gamePanel = Layer(
                ball.textScore = Counter(Art.Emoji("star"), "").At(Anchor.TopLeft)),
            ball.PausePanel,
            ball.overPanel = Popup("碰到红色啦！",
                ball.finalText = Number(""),
                Button(Icons.Again, "再试一次", click: ball.Play)));
    }
}

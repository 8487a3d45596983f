namespace Whale.Shooters.Turntable;

/// <summary>A fairground with balloons on a rotating wheel, and a toy gun next to it.</summary>
public sealed class TurntableScene : GameScene
{
    static readonly Vector2 WheelPosition = new(-2.4f, 0);
    static readonly Vector2 GunPosition = new(6.9f, 0);

    static readonly Template Bullet = new("Bullet", node =>
    {
        node.AddPicture(Props.Ball, 0.4f).With(new CircleCollider { IsTrigger = true });
        node.Add(new Body2D { Type = BodyType.Kinematic });
        node.Add(new Trail { Width = 0.3f, Seconds = 0.15f });
        node.Add<sqs1Bullet>();
    });

    static readonly Template[] Balloons = [.. Props.Balloons.Select(Balloon)];

    protected override Scenery Scenery => Scenery.Meadow;
    protected override SoundClip Music => Tunes.Carousel;

    protected override void Build()
    {
        Add<Camera>().HalfHeight = 5.3f;
        AddScenery();
        var game = Root.AddChild("Game").Add(new sqs1GameManager { sqsTurntable = Turntable(), sqsGun = ToyGun() });

        var startPanel = Panel("转盘打气球",
            Drawing(new BalloonDemo(), 900, 400),
            Text("气球快转到枪口前时，点一下屏幕！"),
            Button(Icons.Play, "开始", click: game.sqsStartAtFirstLevel));
        game.gamePanel = Layer(
            game.sqsLevelText = Badge("第1关", Theme.Purple).At(Anchor.TopLeft),
            game.sqsBulletCountText = Counter(Props.Ball, "").At(Anchor.TopRight),
            game.sqsGun.sqsFireButton = ControlButton(Art.Emoji("bullseye"), Theme.Amber).WithKey(Key.Space).At(Anchor.BottomRight));
        game.sqsWinPanel = Popup("全部打中了！",
            Picture(Art.Emoji("party-popper"), 200),
            Button(Icons.Play, "下一关", Theme.Green, click: game.Play));
        game.sqsFailPanel = Popup("子弹用完了",
            Text("没关系，再玩一次吧！"),
            Button(Icons.Again, "再玩一次", click: game.sqsStartAtFirstLevel));
        Pages(startPanel, game.gamePanel, game.sqsWinPanel, game.sqsFailPanel);
    }

    static Template Balloon(Art look) => new("Balloon", node =>
    {
        node.AddChild("Look").At(0, 0.8f).AddPicture(look, 1.4f);
        node.Add(new CircleCollider { Radius = 0.7f, Offset = new(0, 0.95f), IsTrigger = true });
        node.Add<sqs1Target>();
    });

    void AddScenery()
    {
        WorldPicture(Art.Emoji("ferris-wheel"), 2.8f).At(-7.8f, -2.4f);
        WorldPicture(Art.Emoji("circus-tent"), 3.4f).At(3.2f, -3);
        WorldPicture(Art.Emoji("deciduous-tree"), 2).At(-5.9f, -3.7f);
        WorldPicture(Props.Stand, 4).At(WheelPosition.X, -2.9f);
        WorldPicture(Props.Stand, 3).At(GunPosition.X, -2.3f);
    }

    sqs1TurntableController Turntable()
    {
        var wheel = Root.AddChild("Wheel").At(WheelPosition.X, WheelPosition.Y);
        return wheel.Add(new sqs1TurntableController { sqsTargets = Balloons });
    }

    sqs1GunController ToyGun()
    {
        var gun = Root.AddChild("Gun").At(GunPosition.X, GunPosition.Y);
        var look = gun.AddChild("Look").AddPicture(Props.Gun, 2.9f).Node;
        var muzzle = gun.AddChild("Muzzle").At(-1.45f, 0.15f);
        return gun.Add(new sqs1GunController { sqsBullet = Bullet, sqsFirePoint = muzzle, sqsLook = look });
    }
}

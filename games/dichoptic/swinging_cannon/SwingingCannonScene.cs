namespace Whale.Dichoptic.SwingingCannon;

/// <summary>
/// A cannon on a tower swings automatically, and the child fires when it points at a monster. Only the eye that the child is training sees
/// the monsters.
/// </summary>
public sealed class SwingingCannonScene : GameScene
{
    /// <summary>Position of the cannon's axle, around which it swings.</summary>
    static readonly Vector2 AxlePosition = new(0, -3.9f);

    static readonly Template Ball = new("Ball", node =>
    {
        node.AddPicture(Props.Ball, 0.55f);
        node.Add(new CircleCollider { Radius = 0.28f, IsTrigger = true });
        node.Add(new Body2D { Type = BodyType.Kinematic });
        node.Add<MaBulletController>();
    });

    static readonly Template Monster = new("Monster", node =>
    {
        node.AddPicture(Props.Monsters[0], 1.9f);
        node.Add(new CircleCollider { Radius = 0.65f, IsTrigger = true });
        node.Add<MaMonsterController>();
    });

    /// <summary>The background until the child has chosen an eye.</summary>
    protected override Scenery Scenery => Scenery.ForTrainedEye(Eye.Right);

    protected override SoundClip Music => Tunes.March;

    protected override void Build()
    {
        AddCastle(-3.9f);
        AddCastle(3.9f);
        var cannon = Cannon();
        var game = Add(new MaGameManager { monsterPrefab = Monster, canonController = cannon });
        game.aimLine = cannon.firePoint.AddChild("Aim").Add(new AimLine());
        var eyePanel = EyePanel(game.SelectEye, NewDemo(), hiddenObjects: "怪兽");
        Pages(
            eyePanel,
            game.startPanel = Panel("大炮打怪兽",
                NewDemo(),
                Text("戴上红蓝眼镜。大炮对准怪兽，就按按钮！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                Row(game.scoreText = Counter(Art.Emoji("star"), ""), game.reminder = EyeReminder(game)).At(Anchor.TopLeft),
                Row(RestartButton(game.Play), EyeButton(eyePanel)).At(Anchor.BottomLeft),
                game.fireButton = ControlButton(Art.Emoji("bullseye"), Theme.Amber).WithKey(Key.Space).At(Anchor.BottomRight)));

        // The eye page and the start page each show a demo of their own.
        static AimingDemo NewDemo() => Drawing(new AimingDemo(), 900, 420);
    }

    static void AddCastle(float x)
    {
        var castle = WorldPicture(Art.Emoji("castle"), 2.5f).At(x, -3.85f);
        castle.Tint = new Color(0.28f, 0.28f, 0.3f, 0.5f);
    }

    /// <summary>Creates the cannon and its tower. The wheel is in front of the barrel, and the barrel in front of the tower.</summary>
    MaCanonController Cannon()
    {
        WorldPicture(Props.Tower, 3.4f).At(AxlePosition.X, AxlePosition.Y - 3.45f).Order = 1;
        var cannon = Root.AddChild("Cannon").At(AxlePosition.X, AxlePosition.Y);
        var barrel = cannon.AddChild("Barrel").AddPicture(Props.Barrel, 1.1f);
        barrel.Order = 2;
        WorldPicture(Props.Wheel, 1.5f).At(AxlePosition.X, AxlePosition.Y - 0.1f).Order = 3;
        var muzzle = cannon.AddChild("Mouth").At(0, 1.7f);
        return cannon.Add(new MaCanonController
        {
            bulletPrefab = Ball,
            barrel = barrel.Node,
            firePoint = muzzle,
            // The cannon doesn't swing until a round begins.
            IsEnabled = false,
        });
    }
}

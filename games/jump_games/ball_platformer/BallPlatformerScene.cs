namespace Whale.Jumps.BallPlatformer;

/// <summary>A ball rolls and jumps to a door. On the way are springs, spikes and buttons.</summary>
public sealed class BallPlatformerScene : GameScene
{
    protected override Scenery Scenery { get; } = Scenery.Meadow with { HillRise = 260 };
    protected override SoundClip Music => Tunes.Playful;
    protected override string MuteSettingKey => "MuteMusic";

    protected override void Build()
    {
        var game = Root.AddChild("Levels").Add<qmptGameControl>();
        var camera = Add<Camera>();
        camera.HalfHeight = 4.2f;
        // The camera looks ahead, so that a child who keeps rolling to the right sees spikes in time. The game replaces the target with the
        // ball of each level.
        game.cameraFollow = camera.Node.Add(new CameraFollower { Target = Root, Offset = new(3, 0, 0), Lag = 0.2f });
        game.levels = Levels(qmptContents.m_Levels.Count, game, isUnlocked: _ => true);
        Pages(
            Panel("小球回家",
                Drawing(new JumpDemo(), 900, 400),
                Text("滚一滚，跳一跳，带小球进门！"),
                Row(MuteButton(), Button(Icons.Play, "开始", click: game.levels.Open))),
            Panel("选择关卡", game.levels),
            game.gamePanel = Layer(
                game.Text_LevelNum = Badge("", Theme.Purple).At(Anchor.TopLeft),
                game.joystick = Joystick().At(Anchor.BottomLeft),
                game.jumpButton = ControlButton(Icons.Up, Theme.Coral).WithKey(Key.Space).At(Anchor.BottomRight)),
            game.winUI = Popup("到家啦！",
                Row(
                    Button(Icons.Levels, "选关", Theme.Blue, game.LeaveRound),
                    Button(Icons.Play, "下一关", Theme.Green, game.levels.PlayNextOrFirst))),
            game.loseUI = Popup("哎呀！",
                Row(
                    Button(Icons.Levels, "选关", Theme.Blue, game.LeaveRound),
                    Button(Icons.Again, "再试一次", click: game.Play))));
    }
}

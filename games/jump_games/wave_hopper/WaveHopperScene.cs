namespace Whale.Jumps.WaveHopper;

/// <summary>An animal hops down an endless staircase of cubes. The child steers it past holes and cactuses.</summary>
public sealed class WaveHopperScene : CharacterGameScene
{
    /// <summary>Limits of the camera's position. The camera only moves vertically, along the middle of the staircase.</summary>
    static readonly Rect CameraLimits = new(Min: new(-0.2f, -1e6f), Max: new(-0.2f, 1e6f));

    // A single button mutes music and sounds.
    protected override string MuteSettingKey => SharedMuteKey;
    protected override bool HasMusicSwitch => false;
    protected override Scenery Scenery => Props.Sky;
    protected override SoundClip Music => Tunes.Dance;

    protected override void Build()
    {
        var spawner = Root.AddChild("Staircase").Add<SpawnCubes>();
        // The mark shows on which cube the animal lands, and the arrow where it hops next.
        var mark = WorldPicture(Props.Mark, 0.7f);
        var arrow = mark.Node.AddChild("Arrow").AddPicture(Props.Arrows[0], 0.7f);
        var player = Root.AddChild("Player").Add(new PlayerController { spawner = spawner, mark = mark, arrow = arrow });
        player.theBallSprite = player.Node.AddChild("Look").AddPicture(Art.Emoji("frog"), 0.75f);
        var camera = Add<Camera>();
        camera.HalfHeight = 2.9f;
        var follower = camera.Node.Add(new CameraFollower { Target = player.Node, Offset = new(0, -1, 0), Limits = CameraLimits });

        var game = Add<GameManager>();
        game.playerController = player;
        game.spawnCubes = spawner;
        spawner.game = game;
        game.cameraFollow = follower;
        var character = Add(new SelectCharacter { ball = player.theBallSprite });
        BestCounter().At(Anchor.TopLeft);
        Pages(
            StartPage("跳跳方块",
                Drawing(new HopDemo(), 900, 380),
                Text("点一下，就往另一边跳。"),
                Row(
                    character.prevBtn = Button(Icons.Left).WithKey(Key.Left),
                    character.preview = Picture(Art.Emoji("frog"), 150),
                    character.nextBtn = Button(Icons.Right).WithKey(Key.Right),
                    MuteButton(),
                    Button(Icons.Play, "开始", click: game.Play).WithKey(Key.Space).WithKey(Key.Enter))),
            game.gamePanel = Layer(ScoreCounter().At(Anchor.Top)),
            game.overPanel = ScorePage("这次就跳到这儿！",
                Button(Icons.Again, "再试一次", click: game.Play).WithKey(Key.Space).WithKey(Key.R)));
    }
}

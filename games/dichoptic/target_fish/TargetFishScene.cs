namespace Whale.Dichoptic.TargetFish;

/// <summary>A tank full of fish, in which the child taps all of one kind before the time is up.</summary>
public sealed class TargetFishScene : GameScene
{
    /// <summary>The tank fills the screen below the picture of the wanted fish.</summary>
    const float TankY = -1.04f;

    static readonly Template Fish = new("Fish", node =>
    {
        node.AddPicture(Props.Fish[0], zchyFish.Size.X);
        node.Add<zchyFish>();
    });

    protected override Scenery Scenery => Scenery.Plain(Color.Hex("#FFE3BF"));
    protected override SoundClip Music => Tunes.CalmSea;

    protected override void Build()
    {
        BackgroundStripes.LetChildChoose();

        Add<Camera>().HalfHeight = 6.35f;
        var tank = Root.AddChild("Tank").At(0, TankY).Add<FishTank>();
        var school = tank.Node.AddChild("School");
        var game = Add(new zchyGameManager { fishPrefab = Fish, fishSpawnArea = school });

        var targetPanel = Drawing(new RoundedPanel(), 620, 150);
        game.targetFishImage = targetPanel.AddElement(Picture(Props.Fish[0], 124));
        game.remainingFishText = targetPanel.AddElement(Text("")).At(100, 0);
        // StartGame begins with the first level, and Play with the level that the child has reached.
        Pages(
            Panel("找小鱼",
                Drawing(new SearchDemo(), 1000, 420),
                Text("看看要找哪种小鱼，把一样的都找出来！"),
                Button(Icons.Play, "开始", click: game.StartGame)),
            game.gamePanel = Layer(
                Row(
                    game.levelText = Badge("", Theme.Green),
                    targetPanel,
                    game.clock = RoundClock(format: secondsLeft => $"{MathF.Ceiling(secondsLeft)} 秒")).At(Anchor.Top)),
            game.successPanel = Popup("全部找到了！",
                Picture(Art.Emoji("party-popper"), 260),
                Row(LeaveButton(), Button(Icons.Play, "下一关", Theme.Green, game.Play))),
            game.failPanel = TimeUpPopup("时间到了",
                Text("没关系，再找一次吧！"),
                Row(LeaveButton(), Button(Icons.Again, "再试一次", click: game.Play))));
    }

    Button LeaveButton() => Button(Icons.Left, "返回", Theme.Grey, () => World.LeaveGame());
}

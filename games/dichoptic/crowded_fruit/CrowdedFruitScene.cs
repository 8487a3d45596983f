using Whale.Vision.Gratings;

namespace Whale.Dichoptic.CrowdedFruit;

/// <summary>A crate full of fruit, in which the child finds all of one kind.</summary>
public sealed class CrowdedFruitScene : GameScene
{
    /// <summary>How high the things above the crate stand.</summary>
    const float Top = 462;

    protected override Scenery Scenery => Scenery.Meadow;

    protected override void Build()
    {
        Backgrounds.ChoiceOfStripes();
        Add<yjzsgSceneCleanup>();

        var screens = Add<yjzsgUIManager>();
        screens.startPanel = Panel("找水果",
            Drawing(new SearchExample(), 900, 400),
            Text("把箱子里一样的水果都找出来！"),
            screens.startButton = Button(Signs.Play, "开始"));

        var crate = Drawing(new Crate(), 1796, 916).At(0, -66);
        var wanted = Drawing(new Plate(), 470, 136).At(0, Top);
        screens.targetFruitImage = wanted.Put(Picture(Fruit.Kinds[0], 112)).At(-140, 0);
        screens.remainingCountText = wanted.Put(Text("")).At(60, 0);
        screens.gamePanel = Layer(
            crate,
            screens.levelText = Tag("", Theme.Green).At(-520, Top),
            screens.clock = Clock(warnsAt: 30).At(500, Top),
            wanted);

        screens.victoryPanel = Popup("全部找到了！", Picture(Art.Icon("party-popper"), 200), screens.continueButton = Button("下一关", Theme.Green));
        screens.failPanel = Popup("时间到了", Text("没关系，再找一次吧！"), screens.retryButton = Button(Signs.Again, "再试一次"));
        Pages(screens.startPanel, screens.gamePanel, screens.victoryPanel, screens.failPanel);

        var game = new yjzsgGameManager { screens = screens, spawner = crate.Node.Add<yjzsgFruitSpawner>() };
        Root.AddChild("Game").Add(game);
    }
}

using Whale.Vision.Gratings;

namespace Whale.Dichoptic.CrowdedFruit;

/// <summary>A crate full of fruit, in which the child finds all of one kind.</summary>
public sealed class CrowdedFruitScene : GameScene
{
    public override float LeastWidth => Screen.Widest;
    /// <summary>How high the things above the crate stand.</summary>
    const float Top = 462;

    /// <summary>The middle of the crate, which leaves room for the time in the corner.</summary>
    const float Middle = -50;

    protected override Scenery Scenery => Scenery.Meadow;
    protected override SoundClip Music => Tunes.Detective;

    protected override void Build()
    {
        Backgrounds.ChoiceOfStripes();
        var game = Add<yjzsgGameManager>();
        var crate = Drawing(new Crate(), 1796, 916).At(Middle, -66);
        game.spawner = crate.Node.Add<yjzsgFruitSpawner>();
        var wanted = Drawing(new Plate(), 470, 136).At(Middle, Top);
        game.targetFruitImage = wanted.Put(Picture(Fruit.Kinds[0], 112)).At(-140, 0);
        game.remainingCountText = wanted.Put(Text("")).At(60, 0);
        Pages(
            Panel("找水果",
                Drawing(new SearchExample(), 900, 400),
                Text("把箱子里一样的水果都找出来！"),
                Button(Signs.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                crate,
                game.levelText = Tag("", Theme.Green).At(Middle - 520, Top),
                game.clock = Clock(warnsAt: 30).At(Middle + 500, Top),
                wanted),
            game.victoryPanel = Popup("全部找到了！", game.stars = Stars(), Button("下一关", Theme.Green, game.Play)),
            game.failPanel = Popup("时间到了", Text("没关系，再找一次吧！"), Button(Signs.Again, "再试一次", click: game.Play)));
    }
}

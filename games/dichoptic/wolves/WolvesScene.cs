namespace Whale.Dichoptic.Wolves;

/// <summary>A flock on a meadow. The stripes of some sheep run another way than those of all others: these are wolves.</summary>
public sealed class WolvesScene : GameScene
{
    protected override Scenery Scenery { get; } = Scenery.Meadow with { Rise = 650 };
    protected override SoundClip Music => Tunes.Farm;

    protected override void Build()
    {
        var screens = Add<yqzdlUIManager>();
        var game = Root.AddChild("Game").Add(new yqzdlGameManager { screens = screens });
        screens.difficultyButtons =
            [.. yqzdlDifficultyData.All.Select(record => Tile(record.Patterns[1], record.Name, Theme.Mist))];

        var sign = Drawing(new Plate { HasShadow = true }, 1130, 150).At(-30, 450);
        sign.Put(Picture(Art.Icon("wolf"), 120)).At(-485, 0);
        sign.Put(screens.hintPatternImage = Picture(yqzdlDifficultyData.All[0].Patterns[0], 126)).At(-345, 0);
        sign.Put(screens.hintText = Text("")).At(70, 30);
        sign.Put(screens.remainingWolvesText = Note("")).At(70, -36);
        Pages(
            screens.startPanel = Panel("羊群里的狼",
                Drawing(new WolfExample(), 900, 360),
                Text("狼藏在羊群里！它的条纹和牌子上的一样。"),
                screens.startButton = Button(Signs.Play, "开始")),
            screens.levelSelectPanel = Panel("选一群羊", Row([.. screens.difficultyButtons])),
            screens.gamePanel = Layer(
                game.sheepContainer = Layer(),
                sign,
                screens.clock = Clock(written: left => $"{MathF.Ceiling(left)}s").At(-830, 450)),
            screens.victoryPanel = Popup("狼都跑了！",
                Row([.. screens.stars = [.. Enumerable.Range(0, 3).Select(_ => Picture(Art.Icon("star"), 170))]]),
                Row(Button("换一群", Theme.Blue, game.StopGame), screens.retryButtonVictory = Button(Signs.Again, "再玩一次"))),
            screens.failPanel = Popup("时间到了",
                Text("没关系，再找一次吧！"),
                Row(Button("换一群", Theme.Blue, game.StopGame), screens.retryButtonFail = Button(Signs.Again, "再试一次"))));
    }
}

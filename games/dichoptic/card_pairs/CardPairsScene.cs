namespace Whale.Dichoptic.CardPairs;

/// <summary>Cards with animals, all of them seen. The child takes away two that are alike, until the table is empty.</summary>
public sealed class CardPairsScene : GameScene
{
    protected override Scenery Scenery => Scenery.Meadow;
    protected override SoundClip Music => Tunes.Carousel;

    protected override void Build()
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1]) Picture(Art.Icon("deciduous-tree"), 620).At(side * 960, -170);
        Picture(Art.Icon("tulip"), 130).At(-690, -440);
        Picture(Art.Icon("mushroom"), 120).At(700, -450);

        var screens = Add<LlkUIManager>();
        Pages(
            screens.startPanel = Panel("动物找朋友",
                Drawing(new CardExample(), 900, 360),
                Text("点两张一样的卡片，让小动物在一起！"),
                screens.startButton = Button(Signs.Play, "开始")),
            screens.gamePanel = Layer(
                Row(screens.levelText = Tag("", Theme.Purple), screens.clock = Clock(warnsAt: 30)).At(0, 456),
                screens.cardContainer = Layer().At(0, -90)),
            screens.levelWinPanel = Popup("全部找到了！", Picture(Art.Icon("party-popper"), 260)),
            screens.gameOverPanel = Popup("",
                screens.gameOverText = Title("游戏失败"),
                Text("时间到了。没关系，再找一次吧！"),
                screens.retryButton = Button(Signs.Again, "再来一局")));
        screens.gameOverText.Tint = Theme.Red;
        Root.AddChild("Game").Add(new LlkGameManager { uiManager = screens });
    }
}

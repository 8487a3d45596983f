namespace Whale.Dichoptic.CardPairs;

/// <summary>Cards with animals, all of them seen. The child takes away two that are alike, until the table is empty.</summary>
public sealed class CardPairsScene : GameScene
{
    public override float LeastWidth => 2200;
    protected override Scenery Scenery => Scenery.Meadow;
    protected override SoundClip Music => Tunes.Jungle;

    protected override void Build()
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1]) Picture(Art.Icon("deciduous-tree"), 620).At(side * 960, -170);
        Picture(Art.Icon("tulip"), 130).At(-690, -440);
        Picture(Art.Icon("mushroom"), 120).At(700, -450);

        var game = Add<LlkGameManager>();
        var lost = Title("游戏失败");
        lost.Tint = Theme.Red;
        Pages(
            Panel("动物找朋友",
                Drawing(new CardExample(), 900, 360),
                Text("点两张一样的卡片，让小动物在一起！"),
                Button(Signs.Play, "开始", click: game.StartGame)),
            game.gamePanel = Layer(
                Row(game.levelText = Tag("", Theme.Purple), game.clock = Clock(warnsAt: 30)).At(0, 456),
                game.cardContainer = Layer().At(0, -90)),
            game.levelWinPanel = Popup("全部找到了！", Picture(Art.Icon("party-popper"), 260)),
            game.gameOverPanel = Popup("",
                lost,
                Text("时间到了。没关系，再找一次吧！"),
                Button(Signs.Again, "再来一局", click: game.Play)));
    }
}

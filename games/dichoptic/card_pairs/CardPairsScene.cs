namespace Whale.Dichoptic.CardPairs;

/// <summary>Cards with animals lie face up. The child removes two that are alike, until the table is empty.</summary>
public sealed class CardPairsScene : GameScene
{
    protected override Scenery Scenery => Scenery.Meadow;
    protected override SoundClip Music => Tunes.Jungle;

    protected override void Build()
    {
        var game = Add<LlkGameManager>();
        var gameOverTitle = Title("游戏失败");
        gameOverTitle.Tint = Theme.Red;
        // StartGame begins with the first level, and Play with the level that the child has reached.
        Pages(
            Panel("动物找朋友",
                Drawing(new CardDemo(), 900, 360),
                Text("点两张一样的卡片，让小动物在一起！"),
                Button(Icons.Play, "开始", click: game.StartGame)),
            game.gamePanel = Layer(
                Row(game.levelText = Badge("", Theme.Purple), game.clock = RoundClock(warnsAt: 30)).At(Anchor.Top),
                game.cardContainer = Layer()),
            game.levelWinPanel = Popup("全部找到了！", Picture(Art.Emoji("party-popper"), 260)),
            game.gameOverPanel = Popup("",
                gameOverTitle,
                Picture(Art.Emoji("hourglass-done"), 220),
                Text("没关系，再找一次吧！"),
                Button(Icons.Again, "再来一局", click: game.Play)));
    }
}

namespace Whale.Kit.Showcase;

/// <summary>A game in which the player links at least three identical fruits on a board.</summary>
public sealed class LinkScene : GameScene
{
    protected override Scenery Scenery => Scenery.Meadow;

    protected override void Build()
    {
        var game = Add<LinkGame>();
        Pages(
            Panel("水果连连看", Text("用手指连起三个一样的水果。"), Button("开始", click: game.Play)),
            game.gamePanel = Layer(
                game.board = Board<Fruit>(7, 7, 126),
                game.scoreText = Counter(Art.Emoji("star"), "0").At(-800, 300),
                game.clock = RoundClock().At(800, 300)),
            game.overPanel = TimeUpPopup("时间到！", game.resultText = Text(""), Button("再玩一次", click: game.Play)));
    }
}

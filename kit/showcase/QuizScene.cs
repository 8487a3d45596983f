namespace Whale.Kit.Showcase;

/// <summary>A game in which the player counts animals before the time is up.</summary>
public sealed class QuizScene : GameScene
{
    protected override void Build()
    {
        var game = Add<QuizGame>();

        Pages(
            Panel("数一数",
                Text("有几只小动物？数清楚，再点数字。"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Emoji("star"), "0").At(Anchor.TopRight),
                game.clock = RoundClock().At(Anchor.Top),
                game.animals = Row().At(0, 60),
                Row(game.answers = [Button("", Theme.Blue), Button("", Theme.Green), Button("", Theme.Purple), Button("", Theme.Pink)])
                    .At(Anchor.Bottom)),
            game.overPanel = TimeUpPopup("时间到！", game.resultText = Text(""), Button(Icons.Again, "再玩一次", click: game.Play)));
    }
}

namespace Whale.Kit.Showcase;

/// <summary>Count the animals before the bar runs empty.</summary>
public sealed class QuizScene : GameScene
{
    protected override void Build()
    {
        var game = Add<QuizGame>();

        Pages(
            game.startPanel = Panel("数一数",
                Text("有几只小动物？数清楚，再点数字。"),
                game.startButton = Button("开始")),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Icon("star"), "0").At(Place.TopRight),
                game.timeBar = Bar(Theme.Amber).At(Place.Top),
                game.animals = Row().At(0, 60),
                Row(game.answers = [Button("", Theme.Blue), Button("", Theme.Green), Button("", Theme.Purple), Button("", Theme.Pink)])
                    .At(Place.Bottom)),
            game.overPanel = Popup("时间到！", game.resultText = Text(""), game.againButton = Button("再玩一次")));
    }
}

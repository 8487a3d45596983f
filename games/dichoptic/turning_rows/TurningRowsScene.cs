using Whale.Vision.Gratings;

namespace Whale.Dichoptic.TurningRows;

/// <summary>Rows of things rise from the bottom of the sea. A row goes when the child has turned all of it the same way.</summary>
public sealed class TurningRowsScene : GameScene
{
    public override float LeastWidth => Screen.Widest;
    protected override SoundClip Music => Tunes.Puzzling;

    protected override void Build()
    {
        Backgrounds.ChoiceOfStripes();
        Picture(Art.Icon("coral"), 260).At(-1040, -400);
        Picture(Art.Icon("octopus"), 200).At(1040, -130).MoveBy(new(0, 60), 2).Ease(Ease.InOut).Swing().Repeat();

        var game = Add<qpdGameManager>();
        Button[] levels = [.. Props.Pictures.Select((pictures, level) => Tile(pictures[0], $"第 {level + 1} 关", Theme.Mist, () => game.Play(level)))];
        var choice = Panel("选一关", Row(levels));
        game.spawner = Layer().Add(new qpdIconSpawner { game = game });
        Pages(
            Panel("转一转",
                Drawing(new TurnExample(), 900, 360),
                Text("把一排都转成一样的方向！"),
                Button(Signs.Play, "开始", click: () => choice.Open())),
            choice,
            game.gamePanel = Layer(
                Picture(Props.Rope, 44).At(0, qpdIconSpawner.RopeY),
                game.spawner,
                Button(Props.Levels, Theme.Purple, game.Leave).At(Place.BottomRight),
                game.scoreText = Counter(Art.Icon("star"), "0").At(0, 460)),
            game.gameOverPanel = Popup("碰到绳子了！", game.resultText = Text(""), Text("再来一次！")));
    }
}

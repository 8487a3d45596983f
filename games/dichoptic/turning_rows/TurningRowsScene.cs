namespace Whale.Dichoptic.TurningRows;

/// <summary>
/// Rows of pictures rise from the bottom of the sea. A row disappears when the child has rotated all its pictures to face the same
/// direction.
/// </summary>
public sealed class TurningRowsScene : GameScene
{
    protected override void Build()
    {
        BackgroundStripes.LetChildChoose();

        var game = Add<qpdGameManager>();
        Button[] levelButtons = [.. Props.Pictures.Select((pictures, level) => LevelButton(pictures[0], level, game))];
        var levelPanel = Panel("选一关", Row(levelButtons));
        game.spawner = Layer().Add(new qpdIconSpawner { game = game });
        Pages(
            Panel("转一转",
                Drawing(new TurnDemo(), 900, 360),
                Text("把一整排都转到同一个方向！"),
                Button(Icons.Play, "开始", click: () => levelPanel.Open())),
            levelPanel,
            game.gamePanel = Layer(
                Picture(Props.Rope, 60).At(0, qpdIconSpawner.RopeY),
                game.spawner,
                game.scoreText = Counter(Art.Emoji("star"), "0").At(Anchor.Top)),
            game.gameOverPanel = Popup("碰到绳子了！", game.resultText = Text(""), Text("再来一次！")));
    }

    static Button LevelButton(Art picture, int level, qpdGameManager game) =>
        PictureButton(picture, $"第 {level + 1} 关", Theme.Mist, () => game.Play(level));
}

namespace Whale.MatchPuzzles.FruitLink;

/// <summary>A board with sleeping fruits. The child wakes them by linking three or more fruits of a kind.</summary>
public sealed class FruitLinkScene : GameScene
{
    protected override Scenery Scenery => Scenery.Meadow;
    protected override SoundClip Music => Tunes.Jungle;

    protected override void Build()
    {
        var game = Add<SglGameManager>();
        Pages(
            Panel("叫醒水果",
                Drawing(new WakingDemo(), 900, 400),
                Text("把三个一样的水果连起来，叫醒它们！"),
                Button(Icons.Play, "开始", click: game.Play),
                Row(
                    MusicToggle("SglMusicEnabled"),
                    MusicSlider("SglMusicVolume", defaultVolume: 0.5f),
                    EffectsToggle("SglSoundEnabled"),
                    EffectsSlider("SglEffectVolume", defaultVolume: 0.7f))),
            game.gamePanel = Layer(
                game.board = Board<SglFruit>(game.gridWidth, game.gridHeight, game.cellSize),
                Column(
                    Picture(Art.Emoji("star"), 220),
                    game.rankText = Badge("", Theme.Purple),
                    game.scoreText = Badge("", Theme.Blue)).At(-740, 60),
                Column(
                    Picture(Art.Emoji("trophy"), 220),
                    game.highScoreText = Badge("", Theme.Blue)).At(740, 60),
                game.comboText = Banner("").At(740, -160),
                RestartButton(game.Play).At(Anchor.BottomRight)),
            game.PausePanel = Popup("游戏已暂停，点击继续游戏",
                Row(Button(Art.Icon("checkered-flag"), "结束游戏", Theme.Blue, game.EndGame), Button(Icons.Play, "继续", click: game.Resume))),
            game.gameOverPanel = Popup("游戏结束",
                game.finalStar = Picture(Art.Emoji("star"), 220),
                game.finalScoreText = Text(""),
                Button(Icons.Again, "再玩一次", click: game.Play)));
        game.comboText.FontSize = 72;
    }
}

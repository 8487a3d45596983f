namespace Whale.MatchPuzzles.FallingBlocks;

/// <summary>Pieces of four blocks fall into a well. Full rows vanish.</summary>
public sealed class FallingBlocksScene : GameScene
{
    protected override Scenery Scenery => Scenery.Sea;
    protected override SoundClip Music => Tunes.Dance;

    protected override void Build()
    {
        Picture(Art.Icon("spouting-whale"), 300).At(-720, 10).MoveBy(new(0, 50), 2.5f).Ease(Ease.InOut).PingPong().Repeat();
        Picture(Art.Icon("octopus"), 240).At(720, 90).MoveBy(new(0, 60), 2).Ease(Ease.InOut).PingPong().Repeat();

        var game = Add<elsGameManager>();
        Pages(
            Panel("方块掉下来",
                Drawing(new RowDemo(), 900, 400),
                Text("把一整行填满，它就不见啦！"),
                Button(Signs.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                Drawing(game.well = new Well(), Board.Width * Well.CellSize, Board.Height * Well.CellSize),
                game.scoreText = Counter(Art.Icon("star"), "").At(-720, 285),
                Row(game.leftButton = HoldButton(Signs.Left), game.rightButton = HoldButton(Signs.Right)).At(Anchor.BottomLeft),
                Row(game.downButton = HoldButton(Signs.Down, Theme.Green), game.rotateButton = HoldButton(Signs.Again, Theme.Amber).WithKey(Key.Space)).At(Anchor.BottomRight)),
            game.gameOverPanel = Popup("堆满啦！",
                game.finalScoreText = Text(""),
                Button(Signs.Again, "再玩一次", click: game.Play)));
    }
}

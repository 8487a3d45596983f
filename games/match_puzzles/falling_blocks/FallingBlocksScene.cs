namespace Whale.MatchPuzzles.FallingBlocks;

/// <summary>Pieces of four blocks fall into a well. Full rows vanish.</summary>
public sealed class FallingBlocksScene : GameScene
{
    /// <summary>The game's picture on the main screen: a piece as in the well.</summary>
    public static readonly Art PieceOfFour = Art.Svg(96, 96, Block(32, 16) + Block(0, 48) + Block(32, 48) + Block(64, 48));

    protected override Scenery Scenery => Scenery.Sea;
    protected override SoundClip Music => Tunes.Dance;

    protected override void Build()
    {
        Picture(Art.Emoji("spouting-whale"), 300).At(-720, 10).MoveBy(new(0, 50), 2.5f).Ease(Ease.InOut).PingPong().Repeat();
        Picture(Art.Emoji("octopus"), 240).At(720, 90).MoveBy(new(0, 60), 2).Ease(Ease.InOut).PingPong().Repeat();

        var game = Add<elsGameManager>();
        Pages(
            Panel("方块掉下来",
                Drawing(new RowDemo(), 900, 400),
                Text("把一整行填满，它就不见啦！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                Drawing(game.well = new Well(), width: 720, height: 1008),
                game.scoreText = Counter(Art.Emoji("star"), "").At(-720, 285),
                Row(game.leftButton = ControlButton(Icons.Left), game.rightButton = ControlButton(Icons.Right)).At(Anchor.BottomLeft),
                Row(
                    game.downButton = ControlButton(Icons.Down, Theme.Green),
                    game.rotateButton = ControlButton(Icons.Again, Theme.Amber).WithKey(Key.Space)).At(Anchor.BottomRight)),
            game.gameOverPanel = Popup("堆满啦！",
                game.finalScoreText = Text(""),
                Button(Icons.Again, "再玩一次", click: game.Play)));
    }

    static string Block(int x, int y) => $"""
        <rect x="{x + 1}" y="{y + 1}" width="30" height="30" rx="6" fill="#7A4BDB"/>
        <rect x="{x + 1}" y="{y + 1}" width="30" height="27" rx="6" fill="#9B6DFF"/>
        <rect x="{x + 7}" y="{y + 5}" width="18" height="3" rx="1.5" fill="#C3A7FF"/>
        """;
}

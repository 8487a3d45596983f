namespace Whale.MatchPuzzles.NumberTiles;

/// <summary>Sea animals on a board. All of them slide to one side, and two equal animals merge into a bigger one.</summary>
public sealed class NumberTilesScene : GameScene
{
    /// <summary>Number of cells in each row and column of the board. Below 4, a tile is too large for the space beside the board.</summary>
    const int Size = 4;

    /// <summary>Width and height of the board, without its edge.</summary>
    const float BoardSize = 972;

    const float CellSize = BoardSize / Size;

    /// <summary>Distance of each arrow button from the centre of the button group.</summary>
    const float ArrowDistance = 180;

    // Centre of the group of arrow buttons.
    const float ArrowsX = 624;
    const float ArrowsY = -204;

    public override bool HasMultiTouch => false;
    protected override SoundClip Music => Tunes.Thinking;

    protected override void Build()
    {
        var tilePrefab = new Template("Tile", AddTileParts);
        var grid = Board<Tile>(Size, Size, CellSize).At(-205, 0);
        grid.Color = Theme.Ink;
        var game = Add<TtGameManager>();
        var tileBoard = new TileBoard { game = game, grid = grid, tileStates = Props.TileKinds, tilePrefab = tilePrefab };
        game.board = grid.Node.Add(tileBoard);
        Pages(
            Panel("小动物长大了",
                Drawing(new SlideDemo(), 900, 400),
                Text("两个一样的碰到一起，就会变成更大的！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                grid,
                game.scoreText = Counter(Art.Emoji("star"), "").At(790, 320),
                game.hiscoreText = Counter(Art.Emoji("trophy"), "").At(790, 200),
                game.greatest = NewTile().At(480, 260),
                RestartButton(game.Play).At(Anchor.BottomLeft),
                game.upButton = ControlButton(Icons.Up).At(ArrowsX, ArrowsY + ArrowDistance),
                game.downButton = ControlButton(Icons.Down).At(ArrowsX, ArrowsY - ArrowDistance),
                game.leftButton = ControlButton(Icons.Left).At(ArrowsX - ArrowDistance, ArrowsY),
                game.rightButton = ControlButton(Icons.Right).At(ArrowsX + ArrowDistance, ArrowsY)),
            game.gameOverPanel = Popup("放不下啦！",
                game.greatestOnResultPage = NewTile(),
                game.resultText = Text(""),
                Button(Icons.Again, "再玩一次", click: game.Play)));
        game.greatest.Node.UniformScale = 1.15f;

        // Creates a tile in the root node. The page that contains the tile then moves it into itself.
        Tile NewTile() => tilePrefab.Instantiate(Root).Get<Tile>()!;
    }

    /// <summary>Adds everything that a tile consists of to its node.</summary>
    static void AddTileParts(Node node)
    {
        const float side = CellSize * 0.92f;
        node.Add<Box>().Size = new(side);
        var background = node.Add(new RoundedPanel { Radius = side * 0.22f });
        var animal = node.AddElement(Picture(Props.TileKinds[0].animal, side * 0.62f)).At(0, side * 0.14f);
        var text = node.AddElement(Title("")).At(0, -side * 0.33f);
        text.FontSize = Theme.TitleSize * 4 / Size; // The usual size fits the tiles of a board with four columns.
        node.Add(new Tile { background = background, animal = animal, text = text });
    }
}

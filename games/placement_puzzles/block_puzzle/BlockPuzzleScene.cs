namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>A puzzle in which the child fills a board with shapes, without a gap. The cells are squares, triangles or hexagons.</summary>
public sealed class BlockPuzzleScene : GameScene
{
    /// <summary>Toys that lie around the rug.</summary>
    static readonly (string Emoji, float Width, float X, float Y)[] Toys =
    [
        ("teddy-bear", 1.5f, 1.9f, -4.1f), ("crayon", 0.8f, 3, -4.4f),
        ("locomotive", 1.4f, 6.6f, 6.3f), ("drum", 1.5f, -8, 6.4f), ("kite", 1.6f, 4, 6.5f),
        ("wrapped-gift", 1.4f, -2.5f, -6.3f), ("balloon", 1.5f, 8.5f, -6.5f),
    ];

    protected override Scenery Scenery { get; } = Scenery.Plain(Playroom.Wood);
    protected override SoundClip Music => Tunes.Thinking;

    protected override void Build()
    {
        Add<Camera>();
        Root.AddChild("Playroom").Add(new Playroom { Order = -5 });
        foreach (var (emoji, width, x, y) in Toys)
        {
            WorldPicture(Art.Emoji(emoji), width).At(x, y).Order = -4;
        }

        var game = Add<PtGameManager>();
        game.currency = Add<PtCurrencyManager>();
        game.packs = new LevelPacks(
            names: [.. PtPackInfo.All.Select(pack => pack.packName)],
            counts: [.. PtPackInfo.All.Select(pack => pack.LevelCount)],
            game,
            look: BoardOf,
            descriptions: [.. PtPackInfo.All.Select(pack => pack.packDescription)],
            progressFormat: "{0} / {1}");
        game.gameArea = new PtGameArea { Placed = game.SetShapePlaced };
        var bundlePage = BundlePage(game.packs);
        var pages = Pages(
        [
            Panel("拼拼图",
                Drawing(new FittingDemo(), 900, 400),
                Text("把所有的图形放进格子里，一个空也不留！"),
                Button(Icons.Play, "开始", click: game.packs.Open)),
            bundlePage,
            .. game.packs.LevelPages,
            game.gamePanel = Layer(
                Drawing(game.gameArea, Screen.Size.X, Screen.Size.Y),
                Row(game.hintButton = HintButton(game), RestartButton(game.ResetActiveLevel)).At(Anchor.BottomRight)),
            game.PausePanel = Popup("休息一下",
                Row(MusicToggle("is_music_on"), EffectsToggle("is_sound_effects_on")),
                Row(
                    Button(Icons.Levels, "选关", Theme.Blue, game.LeaveRound),
                    Button(Icons.Play, "继续", click: game.Resume))),
            VictoryPanel(game),
        ]);
        pages.HasSwipes = true;
        Badge("", Theme.Purple).At(Anchor.TopLeft).With(new FadingText(HeaderOfOpenPage));

        string HeaderOfOpenPage()
        {
            if (pages.IsAtStart) return "";
            if (bundlePage.IsActive) return "BUNDLES";
            if (game.gamePanel.IsActive) return $"LEVEL {game.packs.Levels.Current}";
            return game.CurrentPack.bundleName; // on the list of a pack's levels
        }
    }

    /// <summary>Creates the page on which the child chooses a pack. It shows one bundle at a time.</summary>
    static Node BundlePage(LevelPacks packs)
    {
        const float packWidth = 720;
        const float packHeight = 230; // If the packs were taller, the card would reach up to the text beside the back button.
        foreach (var button in packs.Node.Children) button.Sized(packWidth, packHeight);

        // Each column of the packs is a bundle, with half a gap on both sides. The list is as wide as one column.
        var layout = packs.Node.Get<Layout>()!;
        layout.Columns = PtPackInfo.BundleNames.Count;
        layout.Padding = new(Theme.Gap / 2, 0);
        const float listWidth = packWidth + Theme.Gap;
        const float listHeight = packHeight * 2 + Theme.Gap + Theme.ButtonDepth * 2;

        var screen = new PtBundleScreen();
        return Panel("",
            Title(screen.BundleName).With(new FadingText(() => screen.BundleName)),
            Row(
                screen.leftBundleButton = Button(Icons.Left, click: screen.OnLeftButtonClicked).WithKey(Key.Left),
                List(listWidth, listHeight, packs).With(screen),
                screen.rightBundleButton = Button(Icons.Right, click: screen.OnRightButtonClicked).WithKey(Key.Right)));
    }

    static Node VictoryPanel(PtGameManager game)
    {
        var popup = new PtLevelCompletePopup
        {
            giftProgressBar = Bar(Theme.Green).Sized(420, 68),
            giftProgressText = Text(""),
            giftIcon = Picture(Props.Gift, 110),
            coinBar = game.coinBar, // HintButton has created it.
        };
        popup.giftProgressBar.AddElement(popup.giftProgressText);
        popup.giftProgress = Row(popup.giftProgressBar, popup.giftIcon);
        game.levelCompletePopup = popup;
        game.victoryPanel = Popup("拼好了！",
            popup.giftProgress,
            Row(Button(Icons.Left, "别的图形", Theme.Blue, game.packs.Open), game.packs.NextButton())).With(popup);
        return game.victoryPanel;
    }

    /// <summary>
    /// Creates the button that buys a hint. The child's coins are on this button, so that even a child who can't read sees what they are
    /// for. They lie on a bar, which is full when they are enough.
    /// </summary>
    static Button HintButton(PtGameManager game)
    {
        game.coinText = Text("");
        game.coinBar = Bar(Theme.Green).Sized(210, 68);
        var coins = game.coinBar.AddElement(Row(Picture(Art.Emoji("coin"), 56), game.coinText));
        coins.Get<Layout>()!.Gap = new(12);

        var button = Button(Art.Emoji("light-bulb"), Theme.Amber).Sized(370, Theme.ControlHeight);
        button.AddElement(game.coinBar);
        return button;
    }

    /// <summary>
    /// Returns the icon of a level pack: a board with its kind of cells, drawn as a single large shape. Like every
    /// <see cref="ShapeObject"/>, it has a face.
    /// </summary>
    static ShapeObject BoardOf(int pack)
    {
        const int columns = 4;
        const int rows = 3;
        const float width = 250;
        const float height = 160;
        var tiling = PtPackInfo.All[pack].Tiling;
        var cells = Enumerable.Range(0, columns * rows).Select(i => new Cell(i % columns, i / columns)).ToArray();
        var tileWidth = height / tiling.BoundsOf(cells).Size.Y;
        var board = new ShapeObject { Tiling = tiling, Cells = cells, TileWidth = tileWidth, Color = Theme.White };
        return Drawing(board, width, height);
    }
}

namespace Whale.Media.ColouringBook;

/// <summary>Shows all pictures of the colouring book. A tap opens one.</summary>
public sealed class AlbumScene : GameScene
{
    const int PicturesPerGroup = 8;
    const int ColumnsPerGroup = 4;
    const float PictureHeight = 294;

    protected override SoundClip Music => Tunes.Lullaby;

    protected override void Build()
    {
        // The first visit to the album creates the book. It outlives this scene, so later visits find it and skip the start page.
        var isFirstVisit = World.Find<ShapesManager>() is null;
        var book = World.Find<ShapesManager>() ?? Add<ShapesManager>();

        // The album shows the pictures in groups of eight, with a dot for each group.
        Button[] entries = [.. ShapesManager.shapes.Select((shape, index) => Entry(book, shape, index))];
        Node[] groups = [.. entries.Chunk(PicturesPerGroup).Select(Group)];
        RoundedPanel[] groupDots = [.. groups.Select(_ => Drawing(new RoundedPanel(), 40, 40))];
        var previousButton = Button(Icons.Left).WithKey(Key.Left);
        var pageNumber = Banner("", Theme.White);
        pageNumber.FontSize = 80;
        var nextButton = Button(Icons.Right).WithKey(Key.Right);
        var carousel = Layer([.. groups, Row([previousButton, .. groupDots, pageNumber, nextButton]).At(0, -460)]);
        var pageTurner = carousel.Add(new ScrollSlider
        {
            book = book,
            groups = groups,
            pointers = groupDots,
            previousButton = previousButton,
            nextButton = nextButton,
            currentGroupText = pageNumber,
            entries = entries,
        });
        foreach (var (groupIndex, dot) in groupDots.Index())
        {
            dot.Node.Add<Button>().Clicked.Add(() => pageTurner.GoTo(groupIndex));
        }
        previousButton.Clicked.Add(pageTurner.PreviousGroup);
        nextButton.Clicked.Add(pageTurner.NextGroup);
        var album = Page(Banner("涂色本", Theme.White).At(Anchor.Top), carousel);

        if (isFirstVisit) ShowStartPage(album);
    }

    /// <summary>Creates the button that opens a picture of the book. It shows the picture as the child has coloured it.</summary>
    Button Entry(ShapesManager book, Shape shape, int index)
    {
        var entry = PictureButton(Thumbnail.Of(World, shape), click: () =>
        {
            book.lastSelectedShape = index;
            World.Load("Game");
        });
        entry.Node.Get<Layout>()!.Padding = new(24);
        entry.Node.GetInChildren<Picture>()!.Sized(PictureHeight * Shape.Size.X / Shape.Size.Y, PictureHeight);
        return entry.Named($"Shape-{index + 1}");
    }

    /// <summary>Arranges the pictures of a group in a grid. Only one group is visible at a time.</summary>
    static Node Group(Button[] entries, int index)
    {
        var group = Grid(ColumnsPerGroup, [.. entries]).Named($"Group-{index:00}").At(0, -10);
        var layout = group.Get<Layout>()!;
        layout.Gap = new(24);
        layout.Padding = new(24);
        group.Add(new RoundedPanel { Color = Theme.Mist });
        return group;
    }

    static void ShowStartPage(Node album)
    {
        album.Hide();
        Node startPanel = null!; // set before the child can press the button that closes it
        startPanel = Panel("涂色本",
            Drawing(new ColouringDemo(), 900, 420),
            Text("选一张画，涂上你喜欢的颜色！"),
            Button(Icons.Play, "开始", click: () => album.ShowInsteadOf(startPanel)));
    }
}

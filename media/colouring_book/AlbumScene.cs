namespace Whale.Media.ColouringBook;

/// <summary>Shows all pictures of the colouring book. A tap opens one.</summary>
public sealed class AlbumScene : GameScene
{
    const int ShapesPerGroup = 8;
    const int ColumnsPerGroup = 4;
    const float PictureHeight = 294;

    protected override SoundClip Music => Tunes.Lullaby;

    protected override void Build()
    {
        var isOpened = World.Find<ShapesManager>() is null;
        var book = World.Find<ShapesManager>() ?? Add<ShapesManager>();
        Button[] entries = [.. ShapesManager.shapes.Select((shape, index) => Entry(book, shape, index))];
        var groups = entries.Chunk(ShapesPerGroup).Select((entries, group) => Grid(ColumnsPerGroup, [.. entries]).Named($"Group-{group:00}").At(0, -10)).ToArray();
        foreach (var group in groups)
        {
            (group.Get<Layout>()!.Gap, group.Get<Layout>()!.Padding) = (new(24), new(24));
            group.Add(new RoundedPanel { Color = Theme.Mist });
        }
        RoundedPanel[] pointers = [.. groups.Select(_ => Drawing(new RoundedPanel(), 40, 40))];
        var (before, next) = (Button(Icons.Left).WithKey(Key.Left), Button(Icons.Right).WithKey(Key.Right));
        var slider = Layer([.. groups, Row([before, .. pointers, next]).At(0, -460)]).Add(new ScrollSlider { book = book, groups = groups, pointers = pointers, entries = entries });
        for (var i = 0; i < pointers.Length; i++)
        {
            var group = i;
            pointers[i].Node.Add<Button>().Clicked.Add(() => slider.GoTo(group));
        }
        var album = Layer(
            Banner("涂色本", Theme.White).At(Anchor.Top),
            slider).With(new PausesTrainingTime());
        before.Clicked.Add(slider.PreviousGroup);
        next.Clicked.Add(slider.NextGroup);

        if (!isOpened) return;
        album.Hide();
        var startPanel = Panel("涂色本", Drawing(new ColouringDemo(), 900, 420), Text("选一张画，涂上你喜欢的颜色！"));
        startPanel.AddElement(Button(Icons.Play, "开始", click: () => album.ShowInsteadOf(startPanel)));
    }

    Button Entry(ShapesManager book, Shape shape, int index)
    {
        var entry = Tile(Thumbnail.Of(World, shape), click: () =>
        {
            book.lastSelectedShape = index;
            World.Load("Game");
        });
        entry.Node.Get<Layout>()!.Padding = new(24);
        entry.Node.GetInChildren<Picture>()!.Sized(PictureHeight * Shape.Size.X / Shape.Size.Y, PictureHeight);
        return entry.Named($"Shape-{index + 1}");
    }
}

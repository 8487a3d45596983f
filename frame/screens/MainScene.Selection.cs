using static Whale.Frame.ScreenParts;

namespace Whale.Frame;

/// <summary>The seven categories, each with a page of games.</summary>
public sealed partial class MainScene
{
    const float PageWidth = 1870, PageHeight = 860, PageTop = 365, GameGap = 24, CategoryGap = 18;

    static readonly Vector2 LargestGame = new(560, 420);

    /// <summary>Behind the games' pictures.</summary>
    static readonly Color[] Pastels =
        [.. new[] { "#FFE3E0", "#E3E7FF", "#DDF6E8", "#DDF1FF", "#EEE3FF", "#E3F8D8", "#FFF2CC", "#FFE9D9", "#EBF0F6" }.Select(Color.Hex)];

    TrTrainingSelectionController BuildSelection(Node view, Node home)
    {
        var buttons = TrainingCategory.All.Select(CategoryButton).ToArray();
        var column = Column(buttons);
        var topRow = Layer();
        var pages = TrainingCategory.All.Select(category => BuildPage(category, topRow, column)).ToArray();
        var selection = new TrTrainingSelectionController
        {
            mainPanel = home,
            trainingButtons = buttons,
            trainingReminders = [.. buttons.Select(Reminder)],
            trainingPanels = [.. pages.Select(page => page.Page)],
            remainingTexts = [.. pages.Select(page => page.Remaining)],
            exitButton = BackButton(),
            dailyTrainingSlider = Bar(Theme.Green, 2140).At(70, TopRow),
            todayCompletedText = Text("").At(70, TopRow),
        };
        column.Get<Layout>()!.Align = new(0, 0.5f);
        foreach (var item in (Component[])[selection.exitButton, selection.dailyTrainingSlider, selection.todayCompletedText]) topRow.Put(item);
        var layer = view.Put(Layer(topRow, column))
            .Named("TrainingSelection").With(new ClosesOnBack());
        foreach (var (page, _) in pages) layer.Put(page);
        layer.Hide();
        layer.Add(new TrPanelMaskController { trainingPanels = selection.trainingPanels });
        return layer.Add(selection);
    }

    static Button CategoryButton(TrainingCategory category)
    {
        var button = Button(category.Label, category.Color).Sized(0, 104);
        var layout = button.Node.Get<Layout>()!;
        (layout.Padding, layout.Align) = (new(14, 8), new(0, 0.5f));
        // On white each sign can be told from its ground.
        var sign = button.Put(Drawing(new Plate(), 88, 88));
        sign.Put(Picture(Art.Icon(category.Icon), 62));
        sign.Node.SiblingIndex = 0;
        return button;
    }

    /// <summary>A red point on a button: there is time left.</summary>
    static Node Reminder(Button button) =>
        Drawing(new Plate { Color = Theme.Red }, 36, 36).Over(button, Vector2.One, new(-14)).Node;

    /// <summary>The games of a category, and how long they can be played today.</summary>
    /// <param name="topRow">What stands above it.</param>
    /// <param name="categories">The buttons beside it.</param>
    (Node Page, Label Remaining) BuildPage(TrainingCategory category, Node topRow, Node categories)
    {
        var listed = scenes.Where(scene => scene.Category == category.Title).ToList();
        var grid = Grid(1);
        grid.Get<Layout>()!.Gap = new(GameGap);
        var title = Title(category.Title).Pinned(new(0, 1), 60, -70);
        var remaining = Text("").Pinned(Vector2.One, -60, -70);
        remaining.Tint = Theme.Edge(Theme.Amber);
        var games = List(PageWidth - 100, 0, grid).At(0, -60);
        var page = Sheet(0, 0, 0, 0, games, title, remaining).Named(category.PanelName);
        page.Add(new FitsWindow(_ => FillPage()));
        page.Add(new TrPanelSceneController
        {
            panelKey = category.PanelKey,
            makeIcons = () => listed.Select((game, index) => grid.Put(GameIcon(game, Pastels[index % Pastels.Length])).Node),
            arrangeIcons = FillPage,
        });
        return (page, remaining);

        void FillPage() => Arrange(grid, [.. grid.Children.Where(icon => icon.IsActive)], FillWindow(page, games, topRow, categories));
    }

    static Button GameIcon(ListedScene game, Color color)
    {
        var icon = Tile(Art.Icon(game.Icon), game.Title, color).Named(game.Name);
        icon.Node.Get<Layout>()!.Padding = new(16, 12);
        icon.Node.GetBelow<Label>()!.Node.Parent!.Get<Layout>()!.Gap = default;
        icon.Node.GetBelow<Label>()!.Shrinks = true;
        return icon.With(new TrGameButton { sceneName = game.Name, trainingType = game.Category, projectName = game.Title });
    }

    /// <summary>A page reaches from the top row, at the upper edge of the window, down to the lower one. Returns the room for its games.</summary>
    Vector2 FillWindow(Node page, ScrollList games, Node topRow, Node categories)
    {
        var higherBy = FitsWindow.HigherBy(World);
        var height = PageHeight + higherBy;
        var middle = PageTop + higherBy / 2 - height / 2;
        var room = new Vector2(PageWidth - 100, height - 150);
        topRow.At(0, higherBy / 2);
        page.Sized(PageWidth, height).At(205, middle);
        games.Sized(room.X, room.Y);
        games.Content.Node.Sized(room.X, room.Y);
        categories.At(-956, middle).Get<Layout>()!.Gap = new(CategoryGap + higherBy / 6);
        return room;
    }

    /// <summary>
    /// Lets the games that are shown fill the page, with pictures as large as they can be and few gaps at the end. Of more than three rows
    /// the fourth shows its top.
    /// </summary>
    static void Arrange(Node grid, Node[] icons, Vector2 gamesSize)
    {
        const int mostColumns = 6;
        const float rowsInSight = 3.3f, textHeight = 88, edges = 32;
        var fewestColumns = Math.Clamp((icons.Length + 2) / 3, 1, mostColumns);
        var columns = Enumerable.Range(fewestColumns, mostColumns + 1 - fewestColumns).Reverse()
            .OrderByDescending(columns => PictureIn(SizeIn(columns))).ThenBy(columns => Rows(columns) * columns).First();
        var size = SizeIn(columns);
        grid.Get<Layout>()!.Columns = columns;
        foreach (var icon in icons)
        {
            icon.Sized(size.X, size.Y);
            icon.GetBelow<Picture>()!.Size = new(PictureIn(size));
            icon.GetBelow<Label>()!.MaxWidth = size.X - edges;
        }

        float Rows(int columns) => MathF.Ceiling(icons.Length / (float)columns);
        float PictureIn(Vector2 size) => MathF.Min(size.X - edges, size.Y - textHeight);

        Vector2 SizeIn(int columns)
        {
            var rows = Math.Clamp(Rows(columns), 1, rowsInSight);
            var scrollBar = rows == rowsInSight ? 30 : 0;
            var room = gamesSize + new Vector2(GameGap - scrollBar, GameGap - 2 * Theme.Rise);
            return Vector2.Min(room / new Vector2(columns, rows) - new Vector2(GameGap), LargestGame);
        }
    }
}

using static Whale.Frame.ScreenParts;

namespace Whale.Frame;

/// <summary>Builds the page on which the child chooses a category and a game.</summary>
public sealed partial class MainScene
{
    // Margins above and below the categories and their games.
    const float TopMargin = 175;
    const float BottomMargin = 45;

    /// <summary>Distance from the left edge to the games, which leaves space for the categories' buttons.</summary>
    const float LeftMarginOfGames = 470;

    /// <summary>Background colours for the pictures of the games.</summary>
    static readonly Color[] Pastels =
    [
        Color.Hex("#FFE3E0"), Color.Hex("#E3E7FF"), Color.Hex("#DDF6E8"), Color.Hex("#DDF1FF"), Color.Hex("#EEE3FF"),
        Color.Hex("#E3F8D8"), Color.Hex("#FFF2CC"), Color.Hex("#FFE9D9"), Color.Hex("#EBF0F6"),
    ];

    TrTrainingSelectionController BuildSelection(Node view, Node home)
    {
        // The progress bar fills the top row to the right of the back button.
        const float progressWidth = 2140;
        const float progressX = 70;
        var topCenter = new Vector2(0.5f, 1);
        var buttons = TrainingCategory.All.Select(CategoryButton).ToArray();
        var selection = new TrTrainingSelectionController
        {
            mainPanel = home,
            trainingButtons = buttons,
            trainingReminders = [.. buttons.Select(TimeLeftDot)],
            trainingPanels = [.. TrainingCategory.All.Select(BuildPage)],
            exitButton = BackButton(),
            dailyTrainingSlider = Bar(Theme.Green, progressWidth).Pinned(topCenter, progressX, -Theme.TopRowDistance),
            todayCompletedText = Text("").Pinned(topCenter, progressX, -Theme.TopRowDistance),
        };
        // The page is designed for the widest window. In any other window, it is scaled down.
        var page = WholeWindow(minWidth: Screen.MaxWidth,
            selection.exitButton,
            selection.dailyTrainingSlider,
            selection.todayCompletedText,
            Layer([.. buttons]).Spread(left: Theme.Margin, bottom: BottomMargin, right: 0, top: TopMargin),
            Layer([.. selection.trainingPanels]).Spread(left: LeftMarginOfGames, bottom: BottomMargin, right: 60, top: TopMargin));
        view.AddElement(page).Named("TrainingSelection").With(new ClosesOnBack());
        page.Hide();
        // Covers the games of each category that can't be played today.
        page.Add(new TrPanelMaskController { trainingPanels = selection.trainingPanels });
        return page.Add(selection);
    }

    static Button CategoryButton(TrainingCategory category, int index)
    {
        // The buttons are evenly distributed over the left side, with the first one at the top.
        var heightFraction = 1 - (index + 0.5f) / TrainingCategory.All.Count;
        var pointOnLeftSide = new Vector2(0, heightFraction);
        var button = Button(category.Label, category.Color).Pinned(pointOnLeftSide, x: 0);
        button.Sized(width: 0, height: 104); // TrTrainingSelectionController sets the width.
        var layout = button.Node.Get<Layout>()!;
        layout.Padding = new(14, 8);
        layout.Align = new(0, 0.5f);

        // A white disc behind the icon, so that it stands out from the button's colour.
        var disc = button.AddElement(Drawing(new RoundedPanel(), 88, 88));
        disc.AddElement(Picture(Art.Emoji(category.Emoji), 62));
        disc.Node.SiblingIndex = 0;
        return button;
    }

    /// <summary>A red dot on a category's button, which shows that the category has time left today.</summary>
    static Node TimeLeftDot(Button button)
    {
        var upperRightCorner = Vector2.One;
        return Drawing(new RoundedPanel { Color = Theme.Red }, 36, 36).Over(button, upperRightCorner, offset: new(-14)).Node;
    }

    /// <summary>The page with a category's games.</summary>
    Node BuildPage(TrainingCategory category)
    {
        var games = Grid(columns: 1).With(new GameGrid()).With(new GameKeys()); // GameGrid changes the number of columns.
        var title = Title(category.Title).Pinned(new(0, 1), 60, -70);
        var list = List(width: 0, height: 0, games).Spread(left: 50, bottom: 15, right: 50, top: 135);
        var reminder = Note(category.CoverAdvice).Pinned(Vector2.One, -60, -70);
        var page = Page(list, title, reminder).Named(category.PanelName);
        page.Add(new RoundedPanel { HasShadow = true });
        page.Add(new TrPanelSceneController
        {
            panelKey = category.PanelKey,
            makeIcons = AddIcons,
        });
        return page;

        List<Node> AddIcons()
        {
            var icons = new List<Node>();
            var scenesOfCategory = scenes.Where(category.Contains);
            foreach (var (index, scene) in scenesOfCategory.Index())
            {
                var icon = GameIcon(scene, category, Pastels[index % Pastels.Length]);
                icons.Add(games.AddElement(icon).Node);
            }
            return icons;
        }
    }

    static Button GameIcon(ListedScene game, TrainingCategory category, Color color)
    {
        var icon = PictureButton(game.Picture(), game.Title, color).Named(game.Name);
        icon.Node.Get<Layout>()!.Padding = new(16, 12);
        var title = icon.Node.GetInChildren<Label>()!;
        title.Shrinks = true;
        var pictureAndTitle = title.Node.Parent!;
        pictureAndTitle.Get<Layout>()!.Gap = default;
        return icon.With(new TrGameButton { sceneName = game.Name, trainingType = category, projectName = game.Title });
    }
}

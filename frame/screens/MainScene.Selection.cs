using static Whale.Frame.ScreenParts;

namespace Whale.Frame;

/// <summary>Builds the page on which the child chooses a category and a game.</summary>
public sealed partial class MainScene
{
    /// <summary>Margins above and below the categories and their games.</summary>
    const float PageTop = 175, PageBottom = 45;

    /// <summary>Background colours for the pictures of the games.</summary>
    static readonly Color[] Pastels =
        [.. new[] { "#FFE3E0", "#E3E7FF", "#DDF6E8", "#DDF1FF", "#EEE3FF", "#E3F8D8", "#FFF2CC", "#FFE9D9", "#EBF0F6" }.Select(Color.Hex)];

    TrTrainingSelectionController BuildSelection(Node view, Node home)
    {
        var buttons = TrainingCategory.All.Select(CategoryButton).ToArray();
        var selection = new TrTrainingSelectionController
        {
            mainPanel = home,
            trainingButtons = buttons,
            trainingReminders = [.. buttons.Select(Reminder)],
            trainingPanels = [.. TrainingCategory.All.Select(BuildPage)],
            exitButton = BackButton(),
            dailyTrainingSlider = Bar(Theme.Green, 2140).Pinned(new(0.5f, 1), 70, -Theme.TopRow),
            todayCompletedText = Text("").Pinned(new(0.5f, 1), 70, -Theme.TopRow),
        };
        var layer = view.AddElement(WholeWindow(Screen.MaxWidth,
            selection.exitButton, selection.dailyTrainingSlider, selection.todayCompletedText,
            Layer([.. buttons]).Spread(Theme.Margin, PageBottom, 0, PageTop),
            Layer([.. selection.trainingPanels]).Spread(470, PageBottom, 60, PageTop)))
            .Named("TrainingSelection").With(new ClosesOnBack());
        layer.Hide();
        layer.Add(new TrPanelMaskController { trainingPanels = selection.trainingPanels });
        return layer.Add(selection);
    }

    static Button CategoryButton(TrainingCategory category, int index)
    {
        var button = Button(category.Label, category.Color).Sized(0, 104).Pinned(new(0, 1 - (index + 0.5f) / TrainingCategory.All.Count), 0);
        var layout = button.Node.Get<Layout>()!;
        (layout.Padding, layout.Align) = (new(14, 8), new(0, 0.5f));
        // A white disc behind the icon, so that it stands out from the button's colour.
        var disc = button.AddElement(Drawing(new RoundedPanel(), 88, 88));
        disc.AddElement(Picture(Art.Emoji(category.Emoji), 62));
        disc.Node.SiblingIndex = 0;
        return button;
    }

    /// <summary>A red dot on a category's button, which shows that the category has time left today.</summary>
    static Node Reminder(Button button) =>
        Drawing(new RoundedPanel { Color = Theme.Red }, 36, 36).Over(button, Vector2.One, new(-14)).Node;

    /// <summary>The page with a category's games.</summary>
    Node BuildPage(TrainingCategory category)
    {
        var games = Grid(1).With(new GameGrid()).With(new GameKeys());
        var title = Title(category.Title).Pinned(new(0, 1), 60, -70);
        var page = Layer(List(0, 0, games).Spread(50, 15, 50, 135), title).Named(category.PanelName);
        page.Add(new RoundedPanel { HasShadow = true });
        page.Add(new TrPanelSceneController
        {
            panelKey = category.PanelKey,
            makeIcons = () => scenes.Where(scene => scene.Category == category.Title)
                .Select((game, index) => games.AddElement(GameIcon(game, Pastels[index % Pastels.Length])).Node),
        });
        return page;
    }

    static Button GameIcon(ListedScene game, Color color)
    {
        var icon = Tile(Art.Emoji(game.Emoji), game.Title, color).Named(game.Name);
        icon.Node.Get<Layout>()!.Padding = new(16, 12);
        icon.Node.GetInChildren<Label>()!.Node.Parent!.Get<Layout>()!.Gap = default;
        icon.Node.GetInChildren<Label>()!.Shrinks = true;
        return icon.With(new TrGameButton { sceneName = game.Name, trainingType = game.Category, projectName = game.Title });
    }
}

using static Whale.Frame.ScreenParts;

namespace Whale.Frame;

/// <summary>Builds the main screen that the child sees after sign-in, with a pet whale, the day's training and a start button.</summary>
public sealed partial class MainScene
{
    void BuildMain(Node view)
    {
        var controller = new TrMainUIController();
        var todaysStatistics = BuildTodaysStatistics(controller);
        var unsavedWarning = BuildWarning("存不了", Text(CantOpenScene.AdviceOn(World.Folder)));
        var dateWarning = BuildWarning("电脑的日期不对", Text("请大人改好日期，\n不然每天的训练会记错日子。"));
        var planMistakeText = Text("");
        var planWarning = BuildWarning("请检查训练计划", planMistakeText);
        // This component shows one of the warnings instead of the statistics.
        view.Add(new UnsavedNotice
        {
            statistics = todaysStatistics,
            notice = unsavedWarning,
            dateNotice = dateWarning,
            planNotice = planWarning,
            planMistakeText = planMistakeText,
        });

        var whale = BuildWhale();
        var training = Column(todaysStatistics, unsavedWarning, dateWarning, planWarning, BuildStart(controller));
        var whaleAndTraining = Row(whale, training).At(Anchor.Bottom);
        whaleAndTraining.Get<Layout>()!.Align = new(0.5f, 0);
        var topRight = Vector2.One;
        var userRow = BuildUserRow(controller).Pinned(topRight, x: -Theme.Margin, y: -Theme.TopRowDistance);
        var home = view.AddElement(WholeWindow(minWidth: Screen.MinWidth, whaleAndTraining, userRow).Named("Home"));

        controller.trainingSelectionController = BuildSelection(view, home);
        controller.personalPanel = view.AddElement(BuildRecords(controller));
        var server = TrAPIConfig.ServerNameIn(World.AppSettings);
        var help = Documents.HelpForParents(World.Folder, server); // The text names the files that parents can change there.
        controller.servicePanel = view.AddElement(Document("联系客服", help));
        controller.newUserGuidePanel = BuildGuide(view);
        BuildTooltip(view);
        view.Add(controller);
    }

    static Node BuildUserRow(TrMainUIController controller)
    {
        controller.usernameText = Title("");
        controller.usernameText.Width = 200;
        controller.usernameText.Align = 0; // left
        controller.usernameText.Shrinks = true;
        return Row(
            Picture(Art.Emoji("child"), 110),
            controller.usernameText,
            controller.personalButton = Button("个人记录", Theme.Purple),
            controller.serviceButton = Button(Art.Icon("chat-bubble"), Theme.Teal),
            controller.exitButton = Button(Icons.Cross, Theme.Grey).WithConfirmation());
    }

    static Node BuildWhale()
    {
        var display = new GrowthDisplay
        {
            characterImage = Pet.Make(level: 1, size: 620),
            levelText = Badge("", Theme.Blue),
            nameText = Title(""),
            descriptionText = Note(""),
            expSlider = Bar(Theme.Amber, 660),
            requiredExpText = Note(""),
            tipsText = Badge("", Theme.White),
        };
        var topCenter = new Vector2(0.5f, 1);
        display.tipsText.Over(display.characterImage, topCenter); // The tips lie on the whale's picture, at its upper edge.
        var description = SmallCard(
            Row(display.levelText, display.nameText),
            display.descriptionText,
            display.expSlider,
            display.requiredExpText);
        return ColumnWithoutGaps(display.characterImage, description).With(display);
    }

    static Node BuildTodaysStatistics(TrMainUIController controller) => SmallCard(
        Row(
            Statistic("stopwatch", controller.todayTrainingText = Text("")),
            Statistic("calendar", controller.monthlyTrainingDaysText = Text("")),
            Statistic("trophy", controller.consecutiveDaysText = Text(""))),
        controller.dailyTargetText = Text(""),
        controller.trainingProgressSlider = Bar(Theme.Green, 900));

    /// <summary>A hidden warning for the family. It is as large as the statistics that it replaces.</summary>
    static Node BuildWarning(string title, Label advice)
    {
        advice.FontSize = 44;
        advice.Width = 900;
        advice.HasMarkup = false; // The text may contain a line from a file.
        var warning = SmallCard(Row(Picture(Art.Emoji("warning"), 110), Title(title)), advice);
        warning.Hide();
        return warning;
    }

    static Button BuildStart(TrMainUIController controller)
    {
        var button = Button(Art.Emoji("rocket"), "开始训练").Sized(1010, 300).With(new ClicksOnEnter());
        button.Node.GetInChildren<Label>()!.FontSize = 100;
        var rocket = button.Icon();
        rocket.Size = new(140);
        rocket.TurnBy(10, 0.8f).Ease(Ease.Smooth).PingPong().Repeat();
        controller.startTrainingButton = button;
        return button;
    }

    static Node SmallCard(params ReadOnlySpan<Entity> items)
    {
        var card = Card(items);
        var layout = card.Get<Layout>()!;
        layout.Padding = new(50, 28);
        layout.Gap = new(12);
        return card;
    }

    static Node ColumnWithoutGaps(params ReadOnlySpan<Entity> items)
    {
        var column = Column(items);
        column.Get<Layout>()!.Gap = default;
        return column;
    }

    /// <summary>Shows a statistic below an icon, with large digits.</summary>
    static Node Statistic(string emoji, Label text)
    {
        text.FontSize = Theme.NoteSize;
        text.DigitScale = 2.6f;
        text.Width = 280;
        text.Shrinks = true;
        return ColumnWithoutGaps(Picture(Art.Emoji(emoji), 120), text);
    }

    static Node BuildRecords(TrMainUIController controller)
    {
        const float scrollBarWidth = 40;
        controller.recordContent = List(TrTrainingRecordItem.Width + scrollBarWidth, 660);
        controller.recordContent.Content.Node.Get<Layout>()!.Gap = new(12);
        var summary = Row(
            controller.phoneText = Note(""),
            controller.totalTrainingTimeText = Note(""),
            controller.avgDailyTimeText = Note(""));
        var records = ClosablePopup("个人记录", summary, controller.recordContent);
        var card = records.GetInChildren<RoundedPanel>()!; // the white card of the popup
        var topLeft = new Vector2(0, 1);
        controller.refreshButton = Button(Icons.Again).Over(card, topLeft, offset: new(110, -110));
        return records;
    }

    static TrNewUserGuidePanel BuildGuide(Node view)
    {
        // The app supports only one type of amblyopia, so this panel has only one button, which confirms the type.
        var hyperopiaButton = Button("远视性", Theme.Teal).With(new ClicksOnEnter());
        var visionTypePopup = ClosablePopup("弱视类型", Text("请确认孩子的弱视类型。"), hyperopiaButton);
        var visionTypePanel = new OvWeakVisionSwitchPanel
        {
            hyperopiaButton = hyperopiaButton,
            switchPanel = view.AddElement(visionTypePopup),
        };
        view.Add(visionTypePanel);

        var guide = new TrNewUserGuidePanel
        {
            guideImage = Picture(GuidePicture.Art, 620),
            saveButton = Button("保存图片", Theme.Grey),
            closeButton = Button("知道了").With(new ClicksOnEnter()),
            visionTypePanel = visionTypePanel,
        };
        guide.guidePanel = view.AddElement(Popup("怎么训练？", guide.guideImage, Row(guide.saveButton, guide.closeButton)));
        guide.guidePanel.Hide(); // Unlike a ClosablePopup, a Popup is open at first.
        return view.Add(guide);
    }

    internal static void BuildTooltip(Node view)
    {
        var text = view.AddElement(Badge("", Theme.Night));
        text.Node.Get<Box>()!.Pivot = Vector2.Zero; // The controller moves the tooltip by its lower left corner.
        text.MaxWidth = Theme.TextWidth; // A child can play many games in a day.
        text.Node.Hide();
        view.AddChild("Tooltip").Add(new TrTooltipController { tooltipText = text });
    }
}

using static Whale.Frame.ScreenParts;

namespace Whale.Frame;

/// <summary>Builds the main screen that the child sees after sign-in, with a pet whale, the day's training and a start button.</summary>
public sealed partial class MainScene
{
    void BuildMain(Node view)
    {
        var main = new TrMainUIController();
        var todaysStatistics = BuildTodaysStatistics(main);
        var notice = BuildUnsavedNotice();
        notice.Hide(); // The first check comes only after the first frame.
        view.Add(new UnsavedNotice { statistics = todaysStatistics, notice = notice });

        var whaleAndTraining = Row(BuildWhale(), Column(todaysStatistics, notice, BuildStart(main))).At(Anchor.Bottom);
        whaleAndTraining.Get<Layout>()!.Align = new(0.5f, 0);
        var userRow = BuildUserRow(main).Pinned(Vector2.One, -Theme.Margin, -Theme.TopRowDistance);
        var home = view.AddElement(WholeWindow(minWidth: Screen.MinWidth, whaleAndTraining, userRow).Named("Home"));

        main.trainingSelectionController = BuildSelection(view, home);
        main.personalPanel = view.AddElement(BuildRecords(main));
        main.servicePanel = view.AddElement(Document("联系客服", Documents.HelpForParents(World.Folder)));
        main.newUserGuidePanel = BuildGuide(view);
        BuildTooltip(view);
        view.Add(main);
    }

    static Node BuildUserRow(TrMainUIController main)
    {
        main.usernameText = Title("");
        main.usernameText.Width = 200;
        main.usernameText.Align = 0; // left
        main.usernameText.Shrinks = true;
        return Row(
            Picture(Art.Emoji("child"), 110),
            main.usernameText,
            main.personalButton = Button("个人记录", Theme.Purple),
            main.serviceButton = Button(Art.Icon("chat-bubble"), Theme.Teal),
            main.exitButton = Button(Icons.Cross, Theme.Grey));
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
        display.tipsText.Over(display.characterImage, new(0.5f, 1));
        var description = SmallCard(
            Row(display.levelText, display.nameText),
            display.descriptionText,
            display.expSlider,
            display.requiredExpText);
        return ColumnWithoutGaps(display.characterImage, description).With(display);
    }

    static Node BuildTodaysStatistics(TrMainUIController main) => SmallCard(
        Row(
            Statistic("stopwatch", main.todayTrainingText = Text("")),
            Statistic("calendar", main.monthlyTrainingDaysText = Text("")),
            Statistic("trophy", main.consecutiveDaysText = Text(""))),
        main.dailyTargetText = Text(""),
        main.trainingProgressSlider = Bar(Theme.Green, 900));

    /// <summary>A warning that nothing can be saved. It is as large as the statistics that it replaces.</summary>
    Node BuildUnsavedNotice()
    {
        var advice = Text(CantOpenScene.AdviceOn(World.Folder));
        advice.FontSize = 44;
        advice.Width = 900;
        return SmallCard(Row(Picture(Art.Emoji("warning"), 110), Title("存不了")), advice);
    }

    static Button BuildStart(TrMainUIController main)
    {
        var button = Button(Art.Emoji("rocket"), "开始训练").Sized(1010, 300).With(new ClicksOnEnter());
        button.Node.GetInChildren<Label>()!.FontSize = 100;
        var rocket = button.Icon();
        rocket.Size = new(140);
        rocket.TurnBy(10, 0.8f).Ease(Ease.Smooth).PingPong().Repeat();
        main.startTrainingButton = button;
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

    static Node BuildRecords(TrMainUIController main)
    {
        const float scrollBarWidth = 40;
        main.recordContent = List(TrTrainingRecordItem.Width + scrollBarWidth, 660);
        main.recordContent.Content.Node.Get<Layout>()!.Gap = new(12);
        var summary = Row(
            main.phoneText = Note(""),
            main.totalTrainingTimeText = Note(""),
            main.avgDailyTimeText = Note(""));
        var records = ClosablePopup("个人记录", summary, main.recordContent);
        var card = records.GetInChildren<RoundedPanel>()!; // the white card of the popup
        main.refreshButton = Button(Icons.Again).Over(card, new(0, 1), new(110, -110));
        return records;
    }

    static TrNewUserGuidePanel BuildGuide(Node view)
    {
        // The app supports only one type of amblyopia, so there is only one answer to confirm.
        var visionType = new OvWeakVisionSwitchPanel { hyperopiaButton = Button("远视性", Theme.Teal).With(new ClicksOnEnter()) };
        visionType.switchPanel = view.AddElement(ClosablePopup("弱视类型", Text("请确认孩子的弱视类型。"), visionType.hyperopiaButton));
        view.Add(visionType);

        var guide = new TrNewUserGuidePanel
        {
            guideImage = Picture(GuidePicture.Art, 620),
            saveButton = Button("保存图片", Theme.Grey),
            closeButton = Button("知道了").With(new ClicksOnEnter()),
            visionTypePanel = visionType,
        };
        guide.guidePanel = view.AddElement(Popup("怎么训练？", guide.guideImage, Row(guide.saveButton, guide.closeButton)));
        guide.guidePanel.Hide(); // Unlike a ClosablePopup, a Popup is open at first.
        return view.Add(guide);
    }

    internal static void BuildTooltip(Node view)
    {
        var text = view.AddElement(Badge("", Theme.Night));
        text.Node.Get<Box>()!.Pivot = default;
        text.Node.Hide();
        view.AddChild("Tooltip").Add(new TrTooltipController { tooltipText = text });
    }
}

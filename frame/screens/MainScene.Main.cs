using static Whale.Frame.ScreenParts;

namespace Whale.Frame;

/// <summary>The signed-in child's view: the whale, what was trained, and the way to the training.</summary>
public sealed partial class MainScene
{
    /// <summary>Of the cards beside the whale.</summary>
    const float Middle = 480, Wide = 1300;

    static readonly Vector2 LeftSide = new(0, 0.5f);

    /// <summary>How much the cards grow in a higher window, all together.</summary>
    float Growth => MathF.Min(HigherBy, 270);

    void BuildMain(Node view)
    {
        var main = new TrMainUIController();
        var home = view.Put(Layer(BuildWhale(), BuildChild(main), BuildToday(main)).Named("Home"));
        home.Put(main.startTrainingButton = Large(Button(Art.Icon("rocket"), "开始训练")
            .Sized(Wide, 200 + 0.35f * Growth).At(Middle, -370 - 0.325f * Growth)));
        main.trainingSelectionController = BuildSelection(view, home);
        main.personalPanel = view.Put(BuildRecords(main));
        main.servicePanel = view.Put(Document("联系客服", Documents.Service(World.Folder)));
        main.newUserGuidePanel = BuildGuide(view);
        BuildTooltip(view);
        view.Add(main);
    }

    static Button Large(Button button)
    {
        var label = button.Node.GetBelow<Label>()!;
        label.FontSize = 88;
        button.Node.GetBelow<Picture>()!.Size = new(110);
        return button;
    }

    Node BuildWhale()
    {
        var edge = Growth / 2;
        var display = new GrowthDisplay
        {
            characterImage = Pet.Make(1, 450 + 0.7f * Growth).At(0, 110),
            levelText = Tag("", Theme.Blue).At(-310, 390 + edge),
            nameText = Title("").At(0, -175 - edge),
            descriptionText = Note("").At(0, -255 - edge),
            expSlider = Bar(Theme.Amber, 760).At(0, -335 - edge),
            requiredExpText = Note("").At(0, -405 - edge),
            tipsText = Tag("", Theme.White).At(110, 390 + edge),
        };
        display.tipsText.MaxWidth = 500;
        return Sheet(-680, 0, 900, 960 + Growth,
            Drawing(new Plate { Color = Color.Hex("#E3F5FF"), Radius = 48 }, 840, 560 + Growth).At(0, 170),
            display.characterImage, display.levelText, display.nameText, display.descriptionText,
            display.expSlider, display.requiredExpText, display.tipsText).With(display);
    }

    /// <summary>Who is signed in, and the buttons that are needed now and then.</summary>
    Node BuildChild(TrMainUIController main) => Sheet(Middle, 405 + Growth / 2, Wide, 150,
        Picture(Art.Icon("child"), 100).At(-570, 0),
        (main.usernameText = BesideButtons(Text(""))).Pinned(LeftSide, 150, 28),
        (main.totalTrainingTimeText = BesideButtons(Note(""))).Pinned(LeftSide, 150, -32),
        main.personalButton = Flat(Button("个人记录", Theme.Purple).Sized(300, 100)).At(170, 6),
        main.serviceButton = Flat(Button(Art.Sign("chat-bubble"), Theme.Teal).Sized(100, 100)).At(410, 6),
        main.exitButton = Flat(Button(Signs.Cross, Theme.Grey).Sized(100, 100)).At(550, 6));

    static Label BesideButtons(Label text)
    {
        (text.MaxWidth, text.Shrinks) = (500, true);
        return text;
    }

    /// <summary>A button that is less high than others.</summary>
    static Button Flat(Button button)
    {
        button.Node.Get<Layout>()!.Padding = new(12);
        return button;
    }

    Node BuildToday(TrMainUIController main) => Layer(
        Figure(0, "stopwatch", main.todayTrainingText = Text("")),
        Figure(1, "calendar", main.monthlyTrainingDaysText = Text("")),
        Figure(2, "trophy", main.consecutiveDaysText = Text("")),
        Sheet(Middle, -135 - 0.075f * Growth, Wide, 170 + 0.15f * Growth,
            (main.dailyTargetText = Text("")).Pinned(LeftSide, 50, 36),
            main.trainingProgressSlider = Bar(Theme.Green, Wide - 100).At(0, -36)));

    /// <summary>A card with a text whose number stands out.</summary>
    Node Figure(int index, string icon, Label text)
    {
        const float gap = 30, width = (Wide - gap * 2) / 3;
        (text.DigitScale, text.Width, text.Shrinks) = (2.2f, width - 50, true);
        return Sheet(Middle + (index - 1) * (width + gap), 140 + Growth / 4, width, 300 + Growth / 2,
            Picture(Art.Icon(icon), 110 + 0.3f * Growth).At(0, 70), text.At(0, -60 - 0.2f * Growth));
    }

    static Node BuildRecords(TrMainUIController main)
    {
        main.recordContent = List(TrTrainingRecordItem.Width + 40, 660);
        main.recordContent.Content.Node.Get<Layout>()!.Gap = new(12);
        var records = Notice("个人记录", Row(main.phoneText = Note(""), main.avgDailyTimeText = Note("")), main.recordContent);
        main.refreshButton = Button(Signs.Again).Over(records.GetBelow<Plate>()!, new(0, 1), new(110, -110));
        return records;
    }

    static TrNewUserGuidePanel BuildGuide(Node view)
    {
        var type = new OvWeakVisionSwitchPanel { hyperopiaButton = Button("远视性", Theme.Teal) };
        type.switchPanel = view.Put(Notice("视力类型", Text("请确认孩子的视力类型。"), type.hyperopiaButton));
        view.Add(type);

        var guide = new TrNewUserGuidePanel
        {
            guideImage = Picture(GuidePicture.Art, 560),
            saveButton = Button("保存图片", Theme.Grey),
            closeButton = Button("知道了"),
            visionTypePanel = type,
        };
        guide.guidePanel = view.Put(Popup("怎么训练？", guide.guideImage, Row(guide.saveButton, guide.closeButton)));
        guide.guidePanel.Hide();
        return view.Add(guide);
    }

    internal static void BuildTooltip(Node view)
    {
        var text = view.Put(Tag("", Theme.Night));
        text.Node.Get<Box>()!.Pivot = default;
        text.Node.Hide();
        view.AddChild("Tooltip").Add(new TrTooltipController { tooltipText = text });
    }
}

using static Whale.Frame.ScreenParts;

namespace Whale.Frame;

/// <summary>The signed-in child's view: the whale, what was trained, and the way to the training.</summary>
public sealed partial class MainScene
{
    /// <summary>Of the cards beside the whale.</summary>
    const float Middle = 480, Wide = 1300;

    /// <summary>The most by which all cards together grow in a higher window.</summary>
    const float MostGrowth = 270;

    static readonly Vector2 LeftSide = new(0, 0.5f);

    void BuildMain(Node view)
    {
        var main = new TrMainUIController();
        var home = view.Put(Layer(BuildWhale(), BuildChild(main), BuildToday(main)).Named("Home"));
        home.Put(main.startTrainingButton = Large(Button(Art.Icon("rocket"), "开始训练")));
        main.startTrainingButton.With(Growing(growth =>
            main.startTrainingButton.Sized(Wide, 200 + 0.35f * growth).At(Middle, -370 - 0.325f * growth)));
        main.trainingSelectionController = BuildSelection(view, home);
        main.personalPanel = view.Put(BuildRecords(main));
        main.servicePanel = view.Put(Document("联系客服", Documents.Service(World.Folder)));
        main.newUserGuidePanel = BuildGuide(view);
        BuildTooltip(view);
        view.Add(main);
    }

    static FitsWindow Growing(Action<float> arrange) => new(higherBy => arrange(MathF.Min(higherBy, MostGrowth)));

    static Button Large(Button button)
    {
        var label = button.Node.GetBelow<Label>()!;
        label.FontSize = 88;
        button.Node.GetBelow<Picture>()!.Size = new(110);
        return button;
    }

    static Node BuildWhale()
    {
        var display = new GrowthDisplay
        {
            characterImage = Pet.Make(1, 450),
            levelText = Tag("", Theme.Blue),
            nameText = Title(""),
            descriptionText = Note(""),
            expSlider = Bar(Theme.Amber, 760),
            requiredExpText = Note(""),
            tipsText = Tag("", Theme.White),
        };
        display.tipsText.MaxWidth = 500;
        var water = Drawing(new Plate { Color = Color.Hex("#E3F5FF"), Radius = 48 }, 840, 0).At(0, 170);
        var whale = Layer(display.characterImage).At(0, 110);
        var sheet = Sheet(-680, 0, 900, 0,
            water, whale, display.levelText, display.nameText, display.descriptionText,
            display.expSlider, display.requiredExpText, display.tipsText);
        return sheet.With(display).With(Growing(growth =>
        {
            var edge = growth / 2;
            sheet.Sized(900, 960 + growth);
            water.Sized(840, 560 + growth);
            whale.Zoom = 1 + growth / 600;
            display.levelText.At(-310, 390 + edge);
            display.tipsText.At(110, 390 + edge);
            display.nameText.At(0, -175 - edge);
            display.descriptionText.At(0, -255 - edge);
            display.expSlider.At(0, -335 - edge);
            display.requiredExpText.At(0, -405 - edge);
        }));
    }

    /// <summary>Who is signed in, and the buttons that are needed now and then.</summary>
    static Node BuildChild(TrMainUIController main)
    {
        var sheet = Sheet(Middle, 0, Wide, 150,
            Picture(Art.Icon("child"), 100).At(-570, 0),
            (main.usernameText = BesideButtons(Text(""))).Pinned(LeftSide, 150, 28),
            (main.totalTrainingTimeText = BesideButtons(Note(""))).Pinned(LeftSide, 150, -32),
            main.personalButton = Flat(Button("个人记录", Theme.Purple).Sized(300, 100)).At(170, 6),
            main.serviceButton = Flat(Button(Art.Sign("chat-bubble"), Theme.Teal).Sized(100, 100)).At(410, 6),
            main.exitButton = Flat(Button(Signs.Cross, Theme.Grey).Sized(100, 100)).At(550, 6));
        return sheet.With(Growing(growth => sheet.At(Middle, 405 + growth / 2)));
    }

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

    static Node BuildToday(TrMainUIController main)
    {
        var target = Sheet(Middle, 0, Wide, 0,
            (main.dailyTargetText = Text("")).Pinned(LeftSide, 50, 36),
            main.trainingProgressSlider = Bar(Theme.Green, Wide - 100).At(0, -36));
        return Layer(
            Figure(0, "stopwatch", main.todayTrainingText = Text("")),
            Figure(1, "calendar", main.monthlyTrainingDaysText = Text("")),
            Figure(2, "trophy", main.consecutiveDaysText = Text("")),
            target.With(Growing(growth => target.Sized(Wide, 170 + 0.15f * growth).At(Middle, -135 - 0.075f * growth))));
    }

    /// <summary>A card with a text whose number stands out.</summary>
    static Node Figure(int index, string icon, Label text)
    {
        const float gap = 30, width = (Wide - gap * 2) / 3;
        (text.DigitScale, text.Width, text.Shrinks) = (2.2f, width - 50, true);
        var picture = Picture(Art.Icon(icon), 0).At(0, 70);
        var sheet = Sheet(0, 0, width, 0, picture, text);
        return sheet.With(Growing(growth =>
        {
            sheet.Sized(width, 300 + growth / 2).At(Middle + (index - 1) * (width + gap), 140 + growth / 4);
            picture.Size = new(110 + 0.3f * growth);
            text.At(0, -60 - 0.2f * growth);
        }));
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

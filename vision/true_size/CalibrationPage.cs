namespace Whale.Vision.TrueSize;

/// <summary>
/// Lets a parent measure the display with a travel card. The page has no guide hand, because a child would follow the hand and save a wrong
/// size.
/// </summary>
public sealed class CalibrationPage : Component
{
    /// <summary>Fraction by which the picture of the travel card grows or shrinks per second while a button is held.</summary>
    const float GrowthPerSecond = 0.1f;

    readonly TravelCard card = new();
    readonly Button smallerButton = ControlButton(Icons.Minus, Theme.Blue);
    readonly Button largerButton = ControlButton(Icons.Plus, Theme.Blue);
    readonly Button confirmButton = ControlButton(Icons.Check, Theme.Green);

    /// <summary>Called when the page closes, unless the parent goes back.</summary>
    Action continueGame = () => { };

    CalibrationPage() => confirmButton.Node.Add(new LongPress { OnComplete = Save, OnPressWhileDisabled = PointOutSizeButtons });

    /// <summary>Opens this page if the size of the display is unknown.</summary>
    /// <param name="next">Called when the page closes, or immediately if the page isn't needed.</param>
    public static void OpenIfNeeded(Ruler ruler, Action next)
    {
        if (ruler.IsPixelSizeKnown) next();
        else Open(next);
    }

    /// <summary>
    /// Creates a button that opens this page, for displays that report a wrong size. An adult has to hold the button for a few seconds.
    /// </summary>
    public static Button CalibrationLink()
    {
        var link = Link("屏幕大小不对？请大人按住三秒");
        link.Node.Add(new LongPress { OnComplete = () => Open(() => { }) });
        return link;
    }

    static void Open(Action next)
    {
        var page = new CalibrationPage { continueGame = next };
        // The parent holds a real card to the screen, with its upper left corner on that of the picture.
        // The card draws itself in its own size.
        var card = Drawing(page.card, width: 0, height: 0).At(Theme.Margin - Screen.Size.X / 2, 330);
        var controls = Column(
            Title("屏幕有多大？"),
            Text("请大人拿一张公交卡贴在屏幕上，\n对齐左上角。按 － 和 ＋，让画里的卡\n和它一样大，再按住 ✓ 三秒。"),
            Row(page.smallerButton, page.largerButton, page.confirmButton),
            Button(Icons.Play, "没有卡", Theme.Teal, page.Close),
            Note("没有卡也能玩，只是训练效果弱一些。"));

        var layer = Layer(card, controls.At(Anchor.BottomRight));
        layer.Get<Box>()!.IsModal = true;
        layer.Add(new Canvas { Order = 100 });
        layer.Add(new Backdrop { Scenery = Scenery.Plain(Theme.Mist) });
        layer.Add(page);
    }

    /// <summary>Disables the confirm button until the card has been resized.</summary>
    protected override void OnStart() => confirmButton.IsInteractable = false;

    protected override void OnUpdate()
    {
        var direction = Steering.ByButtons(smallerButton, largerButton); // also counts a very short click
        if (direction == 0) return;
        var growth = 1 + GrowthPerSecond * Time.Delta;
        // The smaller the pixels seem to be, the more of them the picture needs. So a smaller estimate makes the picture larger.
        var estimate = card.EstimatedPixelWidth * MathF.Pow(growth, -direction);
        card.EstimatedPixelWidth = Ruler.ClampPixelWidth(estimate);
        confirmButton.IsInteractable = true;
    }

    /// <summary>Points at the two buttons that change the card's size, one after the other.</summary>
    void PointOutSizeButtons()
    {
        var smallerPulse = smallerButton.PunchScale().Repeat(2);
        var largerPulse = largerButton.PunchScale().Repeat(2);
        smallerPulse.ThenStart(largerPulse); // delays the second pulse until the first one has ended
    }

    void Save()
    {
        Ruler.PixelWidth = card.EstimatedPixelWidth;
        Settings.Save();
        Close();
    }

    void Close()
    {
        Node.Destroy();
        continueGame();
    }

    protected override bool OnBack()
    {
        Node.Destroy();
        return true;
    }
}

namespace Whale.Vision.TrueSize;

/// <summary>
/// Lets a parent measure the display with a travel card. The page has no guide hand, because a child would follow the hand and save a wrong
/// size.
/// </summary>
public sealed class CardPage : Component
{
    /// <summary>Fraction by which the picture of the travel card grows or shrinks per second while a button is held.</summary>
    const float Growth = 0.1f;

    readonly TravelCard card = new();
    readonly Button smaller = HoldButton(Icons.Minus, Theme.Blue);
    readonly Button larger = HoldButton(Icons.Plus, Theme.Blue);
    readonly Button confirm = HoldButton(Icons.Check, Theme.Green);

    Action next = () => { };

    CardPage() => confirm.Node.Add(new LongPress { Call = Save, TooEarly = PointAtSizes });

    /// <summary>Opens this page if the size of the display is unknown.</summary>
    /// <param name="next">Called when the page closes, or immediately if the page isn't needed.</param>
    public static void OpenIfNeeded(Ruler ruler, Action next)
    {
        if (ruler.IsCalibrated) next();
        else Open(next);
    }

    /// <summary>
    /// Creates a button that opens this page, for displays that report a wrong size. An adult has to hold the button for a few seconds.
    /// </summary>
    public static Button CalibrationLink()
    {
        var link = Link("屏幕大小不对？请大人按住三秒");
        link.Node.Add(new LongPress { Call = () => Open(() => { }) });
        return link;
    }

    static void Open(Action next)
    {
        var page = new CardPage();
        var layer = Layer(
            Drawing(page.card, 0, 0).At(Theme.Margin - Screen.Size.X / 2, 330),
            Column(
                Title("屏幕有多大？"),
                Text("请大人拿一张公交卡贴在屏幕上，\n对齐左上角。按 － 和 ＋，让画里的卡\n和它一样大，再按住 ✓ 三秒。"),
                Row(page.smaller, page.larger, page.confirm),
                Button(Icons.Play, "没有卡", Theme.Teal, page.Close),
                Note("没有卡也能玩，只是训练效果弱一些。")).At(Anchor.BottomRight));
        layer.Get<Box>()!.IsModal = true;
        layer.With(new Canvas { Order = 100 }).With(new Backdrop { Scenery = Scenery.Plain(Theme.Mist) }).With(page);
        page.next = next;
    }

    /// <summary>Disables the confirm button until the card has been resized.</summary>
    protected override void OnStart() => confirm.IsInteractable = false;

    protected override void OnUpdate()
    {
        var growth = 1 + Growth * Time.Delta;
        if (larger.IsPressed) card.Pixel = Ruler.ClampPixelWidth(card.Pixel / growth);
        if (smaller.IsPressed) card.Pixel = Ruler.ClampPixelWidth(card.Pixel * growth);
        if (larger.IsPressed || smaller.IsPressed) confirm.IsInteractable = true;
    }

    protected override bool OnBack()
    {
        Node.Destroy();
        return true;
    }

    /// <summary>Points at the two buttons that change the card's size.</summary>
    void PointAtSizes() => smaller.PunchScale().Repeat(2).Then(larger.PunchScale().Repeat(2));

    void Save()
    {
        Ruler.PixelWidth = card.Pixel;
        Settings.Save();
        Close();
    }

    void Close()
    {
        Node.Destroy();
        next();
    }
}

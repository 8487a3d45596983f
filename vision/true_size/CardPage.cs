namespace Whale.Vision.TrueSize;

/// <summary>
/// A parent lays a bank card on the screen and makes the drawn one as large. From then on the ruler is right for this display. No hand
/// shows how: a child would follow it, and a guess would count as true.
/// </summary>
public sealed class CardPage : Component
{
    /// <summary>By which share the card grows in a second.</summary>
    const float Growth = 0.1f;

    readonly BankCard card = new();
    readonly Button smaller = HoldButton(Signs.Minus, Theme.Blue);
    readonly Button larger = HoldButton(Signs.Plus, Theme.Blue);
    readonly Button confirm = HoldButton(Signs.Check, Theme.Green);

    Action next = () => { };

    CardPage() => confirm.Node.Add(new LongPress { Call = Save, TooEarly = PointAtSizes });

    /// <summary>What an exercise needs whose sizes have to be true: shows the page first where the display doesn't tell its size.</summary>
    public static void OpenIfNeeded(Ruler ruler, Action next)
    {
        if (ruler.IsCalibrated) next();
        else Open(next);
    }

    /// <summary>The way to the page where the display tells a size that may be wrong.</summary>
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
                Text("请大人把银行卡或身份证贴在屏幕上，\n对齐左上角。按 － 和 ＋，让画里的卡\n和它一样大，再按住 ✓ 三秒。"),
                Row(page.smaller, page.larger, page.confirm),
                Button(Signs.Play, "没有卡", Theme.Teal, page.Close),
                Note("没有卡也能玩，只是训练效果弱一些。")).At(Anchor.BottomRight));
        layer.Get<Box>()!.BlocksPointer = true;
        layer.With(new Canvas { Order = 100 }).With(new Backdrop { Scenery = Scenery.Even(Theme.Mist) }).With(page);
        page.next = next;
    }

    /// <summary>A card that nobody has compared yet has no true size.</summary>
    protected override void OnStart() => confirm.IsInteractable = false;

    protected override void OnUpdate()
    {
        var growth = 1 + Growth * Time.Delta;
        if (larger.IsPressed) card.Pixel = Ruler.Plausible(card.Pixel / growth);
        if (smaller.IsPressed) card.Pixel = Ruler.Plausible(card.Pixel * growth);
        if (larger.IsPressed || smaller.IsPressed) confirm.IsInteractable = true;
    }

    protected override bool OnBack()
    {
        Node.Destroy();
        return true;
    }

    /// <summary>They come before the tick.</summary>
    void PointAtSizes() => smaller.Pop().Repeat(2).Then(larger.Pop().Repeat(2));

    void Save()
    {
        Ruler.Pixel = card.Pixel;
        Settings.Save();
        Close();
    }

    void Close()
    {
        Node.Destroy();
        next();
    }
}

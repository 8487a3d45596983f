namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>
/// Opens a gift in front of a dark background: the box flies to the centre of the screen, its lid rises, and the coins come out. They then
/// fly to the child's other coins.
/// </summary>
public sealed class PtGiftBox : Drawable
{
    const float StepSeconds = 0.5f;

    /// <summary>Distance by which the lid rises.</summary>
    const float LidRise = 100;

    /// <summary>Distance by which the coins rise out of the box.</summary>
    const float ContentRise = 300;

    /// <summary>Opacity of the background while the gift opens.</summary>
    const float MaxDarkness = 0.8f;

    /// <summary>Size of the box in the centre of the screen, relative to the size of its pictures.</summary>
    const float BoxScale = 2;

    readonly Node giftBase = Picture(Props.GiftBase, Props.GiftBase.Size.Y * BoxScale).At(0, -110).Node;
    readonly Node giftTop = Picture(Props.GiftLid, Props.GiftLid.Size.Y * BoxScale).At(0, 76).Node;
    readonly Node giftContainer = Row(Picture(Art.Emoji("coin"), 180), Banner($"+{PtGameManager.GiftAmount}")).At(0, -110);

    /// <summary>The whole box with its content.</summary>
    Node box = null!;

    float darkness;

    /// <summary>The small picture of the gift from which the box comes.</summary>
    public required Picture Icon { get; init; }

    /// <summary>The element that shows the child's coins.</summary>
    public required Node Coins { get; init; }

    /// <summary>Seconds until the gift appears and opens.</summary>
    public required float Delay { get; init; }

    protected override void OnCreate()
    {
        giftContainer.Hide();
        box = Node.AddElement(Layer(giftContainer, giftBase, giftTop));
        box.Hide();
    }

    protected override void OnEnable() => Run(PlayOpenAnimation());

    /// <summary>Removes the gift if the child leaves the page while it opens.</summary>
    protected override void OnDisable() => Node.Destroy();

    IEnumerator<Wait> PlayOpenAnimation()
    {
        yield return Wait.Seconds(Delay);
        TakePlaceOfIcon();
        Sound.Play(Sounds.Gift);
        this.Animate(from: 0, to: MaxDarkness, StepSeconds, value => darkness = value);
        box.MoveToLocal(Vector2.Zero, 1);
        yield return box.ScaleTo(1, 1);
        yield return Wait.Seconds(StepSeconds);

        giftTop.MoveBy(new(0, LidRise), StepSeconds);
        yield return giftTop.FadeTo(0, StepSeconds);

        Sound.Play(Sounds.CoinShower);
        giftContainer.Show();
        giftContainer.MoveBy(new(0, ContentRise), StepSeconds);
        yield return Wait.Seconds(0.15f);
        yield return giftBase.FadeTo(0, StepSeconds);
        yield return Wait.Seconds(1);

        this.Animate(from: MaxDarkness, to: 0, StepSeconds, value => darkness = value);
        giftContainer.ScaleTo(0.3f, StepSeconds);
        var offsetToCoins = Coins.Position2D - giftContainer.Position2D;
        yield return giftContainer.MoveBy(offsetToCoins, StepSeconds).Ease(Ease.InOut);
        Coins.PunchScale();
        Node.Destroy();
    }

    void TakePlaceOfIcon()
    {
        box.Position2D = Icon.Node.Position2D;
        var boxHeight = Props.Gift.Size.Y * BoxScale;
        box.UniformScale = Icon.Size.Y / boxHeight;
        box.Show();
        Icon.Tint = Color.Clear;
    }

    protected override void Draw(Painter painter) => painter.Fill(painter.Window, Theme.Night.WithAlpha(darkness));
}

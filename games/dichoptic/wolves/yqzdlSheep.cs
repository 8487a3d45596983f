namespace Whale.Dichoptic.Wolves;

/// <summary>A sheep with stripes on its wool, or a wolf that looks just like one.</summary>
public sealed class yqzdlSheep : Drawable
{
    static readonly Art Wolf = Art.Emoji("wolf");

    public required Art pattern;
    public required bool isWolf;
    public required bool looksLeft;
    public required Action<yqzdlSheep> Clicked;

    bool isClicked;

    /// <summary>Whether the wolf is revealed.</summary>
    public bool showsFace { get; private set; }

    protected override void OnPointerPress()
    {
        if (isClicked) return;
        isClicked = true;
        Clicked(this);
    }

    public void ShowFace() => showsFace = isWolf;

    public void RunAway()
    {
        ShowFace();
        Node.BringToFront();
        this.MoveBy(new(looksLeft ? -2500 : 2500, 0), 1).Ease(Ease.InBack).Delay(0.25f).Then(Node.Destroy);
    }

    protected override void Draw(Painter painter) => Draw(painter, Area, pattern, showsFace, looksLeft);

    public static void Draw(Painter painter, Rect area, Art pattern, bool isUnmasked = false, bool looksLeft = false)
    {
        var unit = new Vector2(looksLeft ? -area.Size.X : area.Size.X, area.Size.X);
        painter.Draw(Props.Sheep, area, looksLeft);
        painter.Draw(pattern, Rect.Around(area.Center + new Vector2(-0.08f, 0.06f) * unit, new(0.5f * area.Size.X)));
        if (isUnmasked) painter.Draw(Wolf, Rect.Around(area.Center + new Vector2(0.3f, 0.14f) * unit, new(0.5f * area.Size.X)));
    }
}

namespace Whale.Dichoptic.Wolves;

/// <summary>A sheep with stripes on its wool, or a wolf that looks just like one.</summary>
public sealed class yqzdlSheep : Drawable
{
    static readonly Art WolfFace = Art.Emoji("wolf");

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

    /// <summary>Reveals the wolf. A real sheep has nothing to reveal.</summary>
    public void ShowFace() => showsFace = isWolf;

    public void RunAway()
    {
        ShowFace();
        Node.BringToFront();
        const float distance = 2500; // far enough to leave even a wide screen
        var offsetX = looksLeft ? -distance : distance;
        this.MoveBy(new(offsetX, 0), 1).Ease(Ease.InBack).Delay(0.25f).Then(Node.Destroy);
    }

    protected override void Draw(Painter painter) => Draw(painter, Area, pattern, showsFace, looksLeft);

    public static void Draw(Painter painter, Rect area, Art pattern, bool showsFace = false, bool looksLeft = false)
    {
        // Offsets are fractions of the sheep's width. In a mirrored sheep, horizontal offsets are mirrored too.
        var width = area.Size.X;
        var unit = new Vector2(looksLeft ? -width : width, width);
        painter.Draw(Props.Sheep, area, isMirrored: looksLeft);
        painter.Draw(pattern, Rect.Around(area.Center + new Vector2(-0.08f, 0.06f) * unit, new(0.5f * width)));
        if (showsFace) painter.Draw(WolfFace, Rect.Around(area.Center + new Vector2(0.3f, 0.14f) * unit, new(0.5f * width)));
    }
}

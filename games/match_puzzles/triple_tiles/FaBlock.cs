namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>A tile with a picture, in the pile or in the tray. It is dark while another tile covers it.</summary>
public sealed class FaBlock : Drawable
{
    public const float Side = 100;

    public required FaBlockData Data;

    /// <summary>Position of the tile in the pile.</summary>
    public required Vector2 Home;

    public required Action<FaBlock> Clicked;

    public bool isInteractable;

    bool isPointedAt;

    public int Type => Data.type;

    protected override void OnCreate() => Node.Add<TileControl>();

    protected override void OnPointerClick()
    {
        if (isInteractable) Clicked(this);
        else if (!IsInTray) this.MarkWrong();
    }

    protected override void OnPointerEnter() => isPointedAt = true;
    protected override void OnPointerLeave() => isPointedAt = false;

    public bool IsInTray { get; set; }

    protected override void Draw(Painter painter) =>
        Draw(painter, isPointedAt && isInteractable ? Area.Grown(5) : Area, Type, isDark: !isInteractable && !IsInTray);

    public static void Draw(Painter painter, Rect area, int type, bool isDark)
    {
        var size = area.Size.X;
        painter.Shadow(area, size * 0.2f, size * 0.06f, Theme.Ink.WithAlpha(0.3f));
        painter.RoundedRect(area, size * 0.2f, Theme.Edge(Theme.White));
        painter.RoundedRect(new Rect(area.Min + new Vector2(0, size * 0.08f), area.Max), size * 0.2f, Props.Grounds[type - 1]);
        painter.Draw(Props.Tiles[type - 1], area.Grown(-size * 0.16f).Moved(new Vector2(0, size * 0.04f)));
        if (isDark) painter.RoundedRect(area, size * 0.2f, Theme.Ink.WithAlpha(0.5f));
    }
}

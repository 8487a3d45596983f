namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>A tile with a picture, in the pile or in the tray. It is dark while another tile covers it.</summary>
public sealed class FaBlock : Drawable
{
    /// <summary>Width and height of the tile.</summary>
    public const float Side = 100;

    public required FaBlockData Data;

    /// <summary>Position of the tile in the pile.</summary>
    public required Vector2 Home;

    /// <summary>Called when the child taps the tile in the pile, even if another one covers it.</summary>
    public required Action<FaBlock> Clicked;

    /// <summary>Whether the child can take the tile.</summary>
    public bool isInteractable;

    bool isPointedAt;

    public bool IsInTray { get; set; }

    public int Type => Data.type;

    protected override void OnPointerClick()
    {
        if (!IsInTray) Clicked(this);
    }

    protected override void OnPointerEnter() => isPointedAt = true;
    protected override void OnPointerLeave() => isPointedAt = false;

    protected override void Draw(Painter painter)
    {
        var isHighlighted = isPointedAt && isInteractable;
        var isCovered = !isInteractable && !IsInTray;
        Draw(painter, isHighlighted ? Area.Grown(5) : Area, Type, isDark: isCovered);
    }

    /// <param name="type">Number of the picture, starting at 1.</param>
    public static void Draw(Painter painter, Rect area, int type, bool isDark)
    {
        var size = area.Size.X;
        var radius = size * 0.2f;
        painter.Shadow(area, radius, size * 0.06f, Theme.Ink.WithAlpha(0.3f));

        // The white edge remains visible below the coloured face, so that the tile looks thick.
        painter.RoundedRect(area, radius, Theme.DarkerShade(Theme.White));
        var faceArea = new Rect(area.Min + new Vector2(0, size * 0.08f), area.Max);
        painter.RoundedRect(faceArea, radius, Props.FaceColors[type - 1]);

        var pictureArea = area.Grown(-size * 0.16f).Moved(new Vector2(0, size * 0.04f));
        painter.Draw(Props.Tiles[type - 1], pictureArea);
        if (isDark) painter.RoundedRect(area, radius, Theme.Ink.WithAlpha(0.5f));
    }
}

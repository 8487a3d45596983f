namespace Whale.LinePuzzles.PathConnect;

/// <summary>A lamp: one end of a cable. It shines when it is joined to the other one of its colour.</summary>
public sealed class jgdGridTile : Drawable
{
    public static readonly Color[] Colors =
        [.. new[] { "#FF4560", "#3F8BFF", "#FFD93B", "#5FD13A", "#B566FF", "#FF9A2E", "#2FD9DC", "#FF8FD2", "#F4F7FF" }.Select(Engine.Color.Hex)];

    public required int color;

    public bool IsLit
    {
        get;
        set
        {
            if (value && !field) this.Pop(1.25f);
            field = value;
        }
    }

    public static Color Of(int color) => Colors[color % Colors.Length];

    protected override void Draw(Painter painter) => Draw(painter, Area, Of(color), IsLit);

    public static void Draw(Painter painter, Rect place, Color color, bool isLit)
    {
        var size = place.Size.X;
        if (isLit) painter.Plate(place.Grown(size * 0.14f), size, color.WithAlpha(0.35f));
        painter.Plate(place, size / 2, isLit ? Theme.White : Theme.Edge(color));
        painter.Plate(place.Grown(-size * 0.08f), size / 2, color);
        painter.Disc(place.Middle, size * 0.34f, Theme.White.WithAlpha(isLit ? 1 : 0.4f));
    }
}

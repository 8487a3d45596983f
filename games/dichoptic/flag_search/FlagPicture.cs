namespace Whale.Dichoptic.FlagSearch;

/// <summary>A flag with a white edge, so that it stands out from any background.</summary>
public sealed class FlagPicture : Drawable
{
    public Art? Flag { get; set; }

    protected override void Draw(Painter painter)
    {
        if (Flag != null) Draw(painter, Flag, Area);
    }

    public static void Draw(Painter painter, Art flag, Rect area)
    {
        painter.RoundedRect(area.Grown(9), 15, Theme.Ink.WithAlpha(0.3f));
        painter.RoundedRect(area.Grown(6), 12, Theme.White);
        painter.Draw(flag, area);
    }
}

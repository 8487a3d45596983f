namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>An icon of a skill on the board. The healing skill also shows a heart, like the one beside the hero's health.</summary>
public sealed class GyIcon : Drawable
{
    /// <summary>Picture and background colour of each skill. Indexed by <see cref="GySkillType"/>.</summary>
    static readonly (string Emoji, string Background)[] Looks =
    [
        ("tornado", "#4FB8A8"),
        ("bomb", "#C9B6F7"),
        ("rock", "#F2C14E"),
        ("fire", "#FFF0B8"),
        ("droplet", "#DDF3FF"),
        ("meat-on-bone", "#FFB3BC"),
        ("shield", "#BDE9A4"),
    ];

    public static readonly Art Heart = Art.Emoji("red-heart");

    public required GySkillType skillType;
    public bool isSelected;

    public static Art PictureOf(GySkillType type) => Art.Emoji(Looks[(int)type].Emoji);

    protected override void Draw(Painter painter) => Draw(painter, Area, skillType, isSelected);

    public static void Draw(Painter painter, Rect area, GySkillType type, bool isSelected)
    {
        var size = area.Size.X;
        var radius = size * 0.2f;
        var background = Color.Hex(Looks[(int)type].Background);
        if (isSelected) painter.RoundedRect(area.Grown(size * 0.06f), radius * 1.2f, Theme.Yellow);

        // The darker edge remains visible at the bottom, so that the icon looks like a thick tile.
        painter.RoundedRect(area, radius, Theme.DarkerShade(background));
        var backgroundArea = new Rect(area.Min + new Vector2(0, area.Size.Y * 0.06f), area.Max);
        painter.RoundedRect(backgroundArea, radius, background);

        var pictureArea = area.Grown(-size * 0.04f).Moved(new Vector2(0, area.Size.Y * 0.03f));
        painter.Draw(PictureOf(type), pictureArea);
        var isHealing = type == GySkillType.Meat;
        if (!isHealing) return;
        var heartCenter = area.Center + area.Size * new Vector2(0.3f, 0.3f);
        painter.Draw(Heart, Rect.Around(heartCenter, area.Size * 0.38f));
    }
}

namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>A skill on the board. What heals has the heart that stands beside the hero's health.</summary>
public sealed class GyIcon : Drawable
{
    static readonly (string Icon, string Ground)[] Looks =
    [
        ("tornado", "#4FB8A8"), ("bomb", "#C9B6F7"), ("rock", "#F2C14E"), ("fire", "#FFF0B8"), ("droplet", "#DDF3FF"),
        ("meat-on-bone", "#FFB3BC"), ("shield", "#BDE9A4"),
    ];

    public static readonly Art Heart = Art.Icon("red-heart");

    public required GySkillType skillType;
    public bool isSelected;

    public static Art PictureOf(GySkillType type) => Art.Icon(Looks[(int)type].Icon);

    protected override void Draw(Painter painter) => Draw(painter, Area, skillType, isSelected);

    public static void Draw(Painter painter, Rect place, GySkillType type, bool isSelected)
    {
        var (radius, ground) = (place.Size.X * 0.2f, Color.Hex(Looks[(int)type].Ground));
        if (isSelected) painter.Plate(place.Grown(place.Size.X * 0.06f), radius * 1.2f, Theme.Yellow);
        painter.Plate(place, radius, Theme.Edge(ground));
        painter.Plate(new Rect(place.Min + new Vector2(0, place.Size.Y * 0.06f), place.Max), radius, ground);
        painter.Draw(PictureOf(type), place.Grown(-place.Size.X * 0.04f).Moved(new Vector2(0, place.Size.Y * 0.03f)));
        if (type == GySkillType.Meat) painter.Draw(Heart, Rect.Around(place.Middle + place.Size * new Vector2(0.3f, 0.3f), place.Size * 0.38f));
    }
}

namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>A skill on the board.</summary>
public sealed class GyIcon : Drawable
{
    static readonly (string Icon, string Ground)[] Looks =
    [
        ("tornado", "#DDEBF7"), ("bomb", "#D9D3EE"), ("rock", "#EFE6D8"), ("fire", "#FFE0C7"), ("droplet", "#CDEBFF"),
        ("meat-on-bone", "#FFD9DC"), ("shield", "#D8F3DC"),
    ];

    public required GySkillType skillType;
    public bool isSelected;

    protected override void Draw(Painter painter) => Draw(painter, Area, skillType, isSelected);

    public static void Draw(Painter painter, Rect place, GySkillType type, bool isSelected)
    {
        var (radius, ground) = (place.Size.X * 0.2f, Color.Hex(Looks[(int)type].Ground));
        if (isSelected) painter.Plate(place.Grown(place.Size.X * 0.06f), radius * 1.2f, Theme.Yellow);
        painter.Plate(place, radius, Theme.Edge(ground));
        painter.Plate(new Rect(place.Min + new Vector2(0, place.Size.Y * 0.06f), place.Max), radius, ground);
        painter.Draw(Art.Icon(Looks[(int)type].Icon), place.Grown(-place.Size.X * 0.12f).Moved(new Vector2(0, place.Size.Y * 0.03f)));
    }
}

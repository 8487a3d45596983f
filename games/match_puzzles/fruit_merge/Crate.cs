namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>The box of wood and glass, with a dashed line along its top.</summary>
public sealed class Crate : Drawable
{
    const float Thickness = 0.32f;
    const float Rim = 0.5f;
    const int Dashes = 14;

    static readonly Color Wood = Color.Hex("#C98B52");
    static readonly Color DarkWood = Color.Hex("#A66A3A");

    protected override void Draw(Painter painter)
    {
        var (low, high) = (Area.Min, Area.Max);
        painter.Fill(Area, Theme.White.WithAlpha(0.55f));
        var gap = Area.Size.X / Dashes;
        for (var i = 0; i < Dashes; i++)
            painter.RoundedRect(Rect.Around(new(low.X + (i + 0.5f) * gap, high.Y), new(gap / 2, 0.1f)), 0.05f, Theme.Coral);
        Plank(painter, new(new(low.X - Thickness, low.Y), new(low.X, high.Y + Rim)));
        Plank(painter, new(new(high.X, low.Y), new(high.X + Thickness, high.Y + Rim)));
        Plank(painter, new(low - new Vector2(Thickness * 1.5f), new(high.X + Thickness * 1.5f, low.Y)));
    }

    static void Plank(Painter painter, Rect area)
    {
        painter.RoundedRect(area, 0.12f, DarkWood);
        painter.RoundedRect(new Rect(area.Min + new Vector2(0, 0.08f), area.Max), 0.12f, Wood);
    }
}

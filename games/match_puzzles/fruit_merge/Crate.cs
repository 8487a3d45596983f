namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>The box of wood and glass, with a dashed line along its top.</summary>
public sealed class Crate : Drawable
{
    /// <summary>Thickness of the planks on both sides.</summary>
    const float Thickness = 0.32f;

    /// <summary>Height of the part of the side planks that rises above the dashed line.</summary>
    const float RimHeight = 0.5f;

    const int DashCount = 14;

    static readonly Color WoodColor = Color.Hex("#C98B52");
    static readonly Color EdgeColor = Color.Hex("#A66A3A");

    protected override void Draw(Painter painter)
    {
        painter.Fill(Area, Theme.White.WithAlpha(0.55f));
        DrawDashes(painter);

        var left = Area.Min.X;
        var right = Area.Max.X;
        var bottom = Area.Min.Y;
        var rim = Area.Max.Y + RimHeight;
        var leftPlank = new Rect(new Vector2(left - Thickness, bottom), new Vector2(left, rim));
        var rightPlank = new Rect(new Vector2(right, bottom), new Vector2(right + Thickness, rim));
        DrawPlank(painter, leftPlank);
        DrawPlank(painter, rightPlank);

        // The lowest plank is thicker, and extends beyond the other two.
        const float bottomThickness = Thickness * 1.5f;
        var lowerLeft = new Vector2(left - bottomThickness, bottom - bottomThickness);
        var upperRight = new Vector2(right + bottomThickness, bottom);
        DrawPlank(painter, new Rect(lowerLeft, upperRight));
    }

    void DrawDashes(Painter painter)
    {
        var step = Area.Size.X / DashCount;
        for (var i = 0; i < DashCount; i++)
        {
            var center = new Vector2(Area.Min.X + (i + 0.5f) * step, Area.Max.Y);
            painter.RoundedRect(Rect.Around(center, new(step / 2, 0.1f)), 0.05f, Theme.Coral);
        }
    }

    static void DrawPlank(Painter painter, Rect area)
    {
        painter.RoundedRect(area, 0.12f, EdgeColor);
        painter.RoundedRect(new Rect(area.Min + new Vector2(0, 0.08f), area.Max), 0.12f, WoodColor);
    }
}

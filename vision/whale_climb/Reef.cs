namespace Whale.Vision.WhaleClimb;

/// <summary>A long piece of reef with corals on it, in colours that are equally bright for both eyes.</summary>
sealed class Reef : Drawable
{
    const float Radius = 0.4f;
    const float CoralDistance = 0.55f;

    static readonly Color Coral = Color.Hex("#E3C2E3");
    static readonly Color Rock = Color.Hex("#B98FB9");
    static readonly Color Shade = Color.Hex("#7D5A7D");

    public Reef() => Tint = Color.BalancedWhite;

    protected override void Draw(Painter painter)
    {
        // The rock covers the shade, except for a strip along the lower edge. It also covers the lower halves of the corals.
        var shade = Area.Moved(new(0, -0.1f));
        var rock = new Rect(Area.Min, shade.Max);
        painter.RoundedRect(shade, Radius, Shade);
        DrawCorals(painter);
        painter.RoundedRect(rock, Radius, Rock);
    }

    void DrawCorals(Painter painter)
    {
        for (var i = 0; ; i++)
        {
            var x = Area.Min.X + Radius + i * CoralDistance;
            if (x >= Area.Max.X - Radius) break;
            // The corals have different sizes, which don't seem to repeat.
            var sizeFraction = i * 0.618f % 1;
            var size = 0.4f + sizeFraction * 0.25f;
            painter.Circle(new Vector2(x, Area.Max.Y - 0.08f), size, Coral);
        }
    }
}

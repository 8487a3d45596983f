namespace Whale.Dichoptic.TargetFish;

/// <summary>A tank of clear water. It is slightly larger than the area in which the centres of the fish move.</summary>
sealed class FishTank : Drawable
{
    static readonly Art Plant = Art.Svg(100, 160, """
        <g fill="none" stroke-width="12" stroke-linecap="round">
            <path stroke="#3FA98F" d="M50 158Q36 120 52 90Q64 60 50 22"/><path stroke="#54C0A2" d="M42 158Q10 130 22 84M58 158Q92 134 80 78"/>
        </g>
        """);

    /// <summary>Horizontal position and width of each plant.</summary>
    static readonly (float X, float Width)[] Plants = [(-8.3f, 1.6f), (-6.9f, 1), (-1.2f, 1.2f), (4.1f, 1), (7.6f, 1.7f)];

    /// <summary>Sets the size of the tank. A fish at its <see cref="zchyFish.Boundary"/> touches the rim.</summary>
    protected override void OnCreate() => Size = new(19.9f, 10.3f);

    protected override void Draw(Painter painter)
    {
        var water = Area.Grown(-0.2f);
        painter.Shadow(Area.Moved(new(0, -0.1f)), radius: 0.6f, blur: 0.3f, Theme.Ink.WithAlpha(0.25f));
        painter.Gradient(water, top: Color.Hex("#C9F3FA"), bottom: Color.Hex("#7CCFE6"));
        // The plants grow out of the sand, which hides their lower ends.
        foreach (var (x, width) in Plants) DrawPlant(painter, x, bottom: water.Min.Y + 0.2f, width);
        var sand = new Rect(water.Min, new(water.Max.X, water.Min.Y + 0.5f));
        painter.Fill(sand, Color.Hex("#F3DDA4"));
        painter.RoundedOutline(Area, radius: 0.5f, width: 0.3f, Theme.White);
    }

    static void DrawPlant(Painter painter, float x, float bottom, float width)
    {
        var height = width * 1.6f;
        painter.Draw(Plant, new Rect(new(x - width / 2, bottom), new(x + width / 2, bottom + height)));
    }
}

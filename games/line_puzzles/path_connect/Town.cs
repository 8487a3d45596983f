namespace Whale.LinePuzzles.PathConnect;

/// <summary>Houses beside the board. The more lamps shine, the more windows are lit.</summary>
public sealed class Town : Drawable
{
    const float Ground = -4.5f, Window = 0.46f, Floor = 1.05f, Column = 0.85f;

    public static readonly Scenery Sky = Scenery.Space with { FarHillColor = Color.Hex("#2A2358"), NearHillColor = Color.Hex("#241C50"), HillRise = 120 };

    static readonly Color Earth = Color.Hex("#191338"), Road = Color.Hex("#2D2556"), Glow = Color.Hex("#FFD66B"), Dark = Color.Hex("#1E1846");

    static readonly Art Roof = Art.Svg(100, 40, """<path fill="#FFF" d="M50 2L98 38H2Z"/>""");

    static readonly (float X, int Columns, int Floors, Color Wall)[] Houses =
    [
        (-9.95f, 2, 4, Color.Hex("#4B3E96")), (-7.85f, 2, 2, Color.Hex("#7A4A8C")), (-5.75f, 2, 3, Color.Hex("#3B5A9E")),
        (5.75f, 2, 3, Color.Hex("#7A4A8C")), (7.85f, 2, 4, Color.Hex("#3B5A9E")), (9.95f, 2, 2, Color.Hex("#4B3E96")),
    ];

    float lit;

    /// <summary>Returns the fraction of windows that are lit, from 0 to 1.</summary>
    public Func<float> Light { get; set; } = () => 0.3f;

    protected override void OnCreate() => (Size, Order, lit) = (new(24), -1, Light());

    protected override void OnUpdate() => lit += (Light() - lit) * MathF.Min(1, 3 * Time.Delta);

    protected override void Draw(Painter painter)
    {
        var number = 0;
        foreach (var (x, columns, floors, wall) in Houses)
        {
            var (width, height) = (columns * Column + 0.3f, floors * Floor + 0.2f);
            painter.Draw(Roof, new(new(x - width / 2 - 0.2f, Ground + height - 0.05f), new(x + width / 2 + 0.2f, Ground + height + 0.85f)), color: Theme.Edge(wall));
            painter.RoundedRect(new(new(x - width / 2, Ground), new(x + width / 2, Ground + height)), 0.08f, wall);
            for (var column = 0; column < columns; column++)
                for (var floor = 0; floor < floors; floor++)
                {
                    // Multiplying by 7 scatters the order in which the windows light up.
                    var brightness = Math.Clamp(lit * 18 - number++ * 7 % 18, 0, 1);
                    var position = new Vector2(x + (column - (columns - 1) / 2f) * Column, Ground + (floor + 0.6f) * Floor);
                    if (brightness > 0) painter.RoundedRect(Rect.Around(position, new(Window + 0.24f)), 0.2f, Glow.WithAlpha(0.25f * brightness));
                    painter.RoundedRect(Rect.Around(position, new(Window, Window * 1.2f)), 0.06f, Color.Lerp(Dark, Glow, brightness));
                }
        }
        painter.RoundedRect(new(new(-12, -12), new(12, Ground + 0.05f)), 0, Earth);
        painter.RoundedRect(new(new(-12, Ground - 2.6f), new(12, Ground - 0.8f)), 0, Road);
        for (var x = -10.5f; x < 12; x += 3) painter.RoundedRect(Rect.Around(new(x, Ground - 1.7f), new(1.4f, 0.14f)), 0.07f, Theme.White.WithAlpha(0.4f));
    }
}

namespace Whale.LinePuzzles.PathConnect;

/// <summary>Houses beside the board. The more lamps shine, the more windows are lit.</summary>
public sealed class Town : Drawable
{
    // All sizes and positions are in units of the world.
    const float GroundY = -4.5f;
    const float WindowWidth = 0.46f;
    const float FloorHeight = 1.05f;

    const float WallWidthPerWindow = 0.85f;

    /// <summary>The windows light up in this many steps, two windows in each step.</summary>
    const int LightSteps = 18;

    /// <summary>
    /// Scatters the lit windows: each window lights up this many steps after its neighbour, and after the last step the count starts again.
    /// The number has no common divisor with <see cref="LightSteps"/>, so each step lights as many windows as the others.
    /// </summary>
    const int StepsBetweenNeighbours = 7;

    public static readonly Scenery Sky = Scenery.Space with
    {
        FarHillColor = Color.Hex("#2A2358"),
        NearHillColor = Color.Hex("#241C50"),
        HillRise = 120,
    };

    static readonly Color EarthColor = Color.Hex("#191338");
    static readonly Color RoadColor = Color.Hex("#2D2556");
    static readonly Color LitWindowColor = Color.Hex("#FFD66B");
    static readonly Color DarkWindowColor = Color.Hex("#1E1846");

    static readonly Art Roof = Art.Svg(100, 40, """<path fill="#FFF" d="M50 2L98 38H2Z"/>""");

    /// <summary>Columns and Floors are the numbers of windows side by side and on top of each other.</summary>
    static readonly (float X, int Columns, int Floors, Color Wall)[] Houses =
    [
        (-9.95f, 2, 4, Color.Hex("#4B3E96")),
        (-7.85f, 2, 2, Color.Hex("#7A4A8C")),
        (-5.75f, 2, 3, Color.Hex("#3B5A9E")),
        (5.75f, 2, 3, Color.Hex("#7A4A8C")),
        (7.85f, 2, 4, Color.Hex("#3B5A9E")),
        (9.95f, 2, 2, Color.Hex("#4B3E96")),
    ];

    /// <summary>Fraction of windows that are drawn lit. It follows <see cref="GetLitFraction"/> gradually.</summary>
    float litFraction;

    /// <summary>Returns the fraction of windows that should be lit, from 0 to 1.</summary>
    public Func<float> GetLitFraction { get; set; } = () => 0.3f;

    protected override void OnCreate()
    {
        Size = new(24);
        Order = -1;
        litFraction = GetLitFraction();
    }

    protected override void OnUpdate() => litFraction += (GetLitFraction() - litFraction) * Smoothing.Fraction(3, Time.Delta);

    protected override void Draw(Painter painter)
    {
        var windowIndex = 0;
        foreach (var (x, columns, floors, wall) in Houses)
        {
            DrawWall(painter, x, columns, floors, wall);
            for (var column = 0; column < columns; column++)
            {
                for (var floor = 0; floor < floors; floor++)
                {
                    var windowX = x + (column - (columns - 1) / 2f) * WallWidthPerWindow;
                    var windowY = GroundY + (floor + 0.6f) * FloorHeight;
                    DrawWindow(painter, new(windowX, windowY), BrightnessOf(windowIndex));
                    windowIndex++;
                }
            }
        }
        DrawGround(painter);
    }

    static void DrawWall(Painter painter, float x, int columns, int floors, Color color)
    {
        var width = columns * WallWidthPerWindow + 0.3f;
        var height = floors * FloorHeight + 0.2f;
        var roofBottomLeft = new Vector2(x - width / 2 - 0.2f, GroundY + height - 0.05f);
        var roofTopRight = new Vector2(x + width / 2 + 0.2f, GroundY + height + 0.85f);
        painter.Draw(Roof, new(roofBottomLeft, roofTopRight), color: Theme.DarkerShade(color));
        painter.RoundedRect(new(new(x - width / 2, GroundY), new(x + width / 2, GroundY + height)), 0.08f, color);
    }

    float BrightnessOf(int windowIndex)
    {
        var step = windowIndex * StepsBetweenNeighbours % LightSteps;
        return Math.Clamp(litFraction * LightSteps - step, 0, 1);
    }

    static void DrawWindow(Painter painter, Vector2 position, float brightness)
    {
        if (brightness > 0)
        {
            var glow = Rect.Around(position, new(WindowWidth + 0.24f));
            painter.RoundedRect(glow, 0.2f, LitWindowColor.WithAlpha(0.25f * brightness));
        }
        var pane = Rect.Around(position, new(WindowWidth, WindowWidth * 1.2f));
        painter.RoundedRect(pane, 0.06f, Color.Lerp(DarkWindowColor, LitWindowColor, brightness));
    }

    static void DrawGround(Painter painter)
    {
        painter.RoundedRect(new(new(-12, -12), new(12, GroundY + 0.05f)), 0, EarthColor);
        painter.RoundedRect(new(new(-12, GroundY - 2.6f), new(12, GroundY - 0.8f)), 0, RoadColor);
        for (var x = -10.5f; x < 12; x += 3)
        {
            var roadMarking = Rect.Around(new(x, GroundY - 1.7f), new(1.4f, 0.14f));
            painter.RoundedRect(roadMarking, 0.07f, Theme.White.WithAlpha(0.4f));
        }
    }
}

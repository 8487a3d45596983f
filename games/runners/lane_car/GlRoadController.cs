namespace Whale.Runners.LaneCar;

/// <summary>The scrolling road with its lanes, and the meadow beside it.</summary>
public sealed class GlRoadController : Drawable
{
    /// <summary>Width of all lanes together.</summary>
    public const float Width = 10;

    public const int LaneCount = 6;
    public static readonly Color Grass = Color.Hex("#8FD466");

    const float LaneWidth = Width / LaneCount;

    // Distances along the road between two stripes of grass, two dashes of a line, and two objects at the roadside.
    const float GrassSpacing = 4;
    const float DashSpacing = 2.4f;
    const float RoadsideSpacing = 2.3f;

    // Additional width of the asphalt and of the sand beside it, on each side of the road.
    const float AsphaltMargin = 0.15f;
    const float SandMargin = 0.45f;

    /// <summary>Size of a dash between two lanes.</summary>
    static readonly Vector2 Dash = new(0.12f, 1.2f);
    static readonly Color Paint = Theme.White.WithAlpha(0.85f);
    static readonly Color Asphalt = Color.Hex("#6C7A94");
    static readonly Color Sand = Color.Hex("#F2E3B8");
    static readonly Color DarkGrass = Color.Hex("#82C85A");

    public float scrolledDistance;

    /// <summary>Returns the horizontal position of a lane's middle.</summary>
    public static float LaneX(int lane) => LaneWidth * (lane + 0.5f) - Width / 2;

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        foreach (var (_, y) in VisibleSteps(GrassSpacing, window))
        {
            painter.Fill(new Rect(new(window.Min.X, y), new(window.Max.X, y + GrassSpacing / 2)), DarkGrass);
        }
        DrawStrip(painter, Width / 2 + SandMargin, Sand);
        DrawStrip(painter, Width / 2 + AsphaltMargin, Asphalt);
        foreach (var (_, y) in VisibleSteps(DashSpacing, window)) DrawDashes(painter, y);
        foreach (var (number, y) in VisibleSteps(RoadsideSpacing, window))
        {
            DrawRoadside(painter, number, y, side: -1);
            DrawRoadside(painter, number, y, side: 1);
        }
    }

    /// <summary>
    /// Divides the road into steps of equal length, and returns the number and the vertical position of each visible step.
    /// </summary>
    IEnumerable<(int Number, float Y)> VisibleSteps(float length, Rect window)
    {
        var firstNumber = (int)MathF.Floor((scrolledDistance + window.Min.Y) / length);
        for (var number = firstNumber; ; number++)
        {
            var y = number * length - scrolledDistance;
            // An object whose middle is just above the window still reaches into it.
            var isOutOfView = y >= window.Max.Y + length;
            if (isOutOfView) yield break;
            yield return (number, y);
        }
    }

    /// <summary>Draws a strip along the middle of the window, from bottom to top.</summary>
    static void DrawStrip(Painter painter, float halfWidth, Color color)
    {
        var window = painter.Window;
        painter.Fill(new Rect(new(-halfWidth, window.Min.Y), new(halfWidth, window.Max.Y)), color);
    }

    /// <summary>Draws one dash between each two lanes.</summary>
    static void DrawDashes(Painter painter, float y)
    {
        for (var lane = 1; lane < LaneCount; lane++)
        {
            var x = LaneWidth * lane - Width / 2;
            painter.RoundedRect(Rect.Around(new(x, y), Dash), Dash.X / 2, Paint);
        }
    }

    /// <summary>Draws an object beside the road. Its kind and position depend only on its number and side.</summary>
    /// <param name="side">-1 for the left side of the road, or 1 for the right one.</param>
    static void DrawRoadside(Painter painter, int number, float y, int side)
    {
        // Looks random, because neighbouring objects differ.
        var variety = Math.Abs(number * 7 + side * 3);
        var (look, width) = Props.Roadside[variety % Props.Roadside.Length];
        var x = side * (6.9f + variety % 5 * 0.8f);
        painter.Draw(look, Rect.Around(new(x, y), new(width)));
    }
}

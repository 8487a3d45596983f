namespace Whale.Runners.LaneCar;

/// <summary>The scrolling road with its lanes, and the meadow beside it.</summary>
public sealed class GlRoadController : Drawable
{
    public const float Width = 10;
    public const int Lanes = 6;
    public static readonly Color Grass = Color.Hex("#8FD466");

    /// <summary>Distances between grass stripes, lane dashes and roadside objects.</summary>
    const float MowStep = 4, DashStep = 2.4f, RoadsideStep = 2.3f;

    static readonly Vector2 Dash = new(0.12f, 1.2f);
    static readonly Color Paint = Theme.White.WithAlpha(0.85f);
    static readonly Color Asphalt = Color.Hex("#6C7A94"), Verge = Color.Hex("#F2E3B8"), MownGrass = Color.Hex("#82C85A");

    /// <summary>Distance that the road has scrolled.</summary>
    public float Travelled;

    public static float LaneX(int lane) => Width / Lanes * (lane + 0.5f) - Width / 2;

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        foreach (var (_, y) in Every(MowStep, window)) painter.Fill(new Rect(new(window.Min.X, y), new(window.Max.X, y + MowStep / 2)), MownGrass);
        painter.Fill(new Rect(new(-Width / 2 - 0.45f, window.Min.Y), new(Width / 2 + 0.45f, window.Max.Y)), Verge);
        painter.Fill(new Rect(new(-Width / 2 - 0.15f, window.Min.Y), new(Width / 2 + 0.15f, window.Max.Y)), Asphalt);
        foreach (var (_, y) in Every(DashStep, window))
            for (var lane = 1; lane < Lanes; lane++) painter.RoundedRect(Rect.Around(new(Width / Lanes * lane - Width / 2, y), Dash), Dash.X / 2, Paint);
        foreach (var (index, y) in Every(RoadsideStep, window))
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                var number = Math.Abs(index * 7 + side * 3);
                var (look, width) = Props.Roadside[number % Props.Roadside.Length];
                painter.Draw(look, Rect.Around(new(side * (6.9f + number % 5 * 0.8f), y), new(width)));
            }
    }

    /// <summary>
    /// Divides the road into steps of equal length, and returns the number and the vertical position of each visible step.
    /// </summary>
    IEnumerable<(int Number, float Y)> Every(float step, Rect window)
    {
        for (var index = (int)MathF.Floor((Travelled + window.Min.Y) / step); index * step - Travelled < window.Max.Y + step; index++) yield return (index, index * step - Travelled);
    }
}

namespace Whale.Runners.LaneCar;

/// <summary>The road with its lanes, and the meadow beside it, which pass by.</summary>
public sealed class GlRoadController : Drawable
{
    public const float Width = 10;
    public const int Lanes = 6;
    const float DashLength = 1.2f, DashStep = 2.4f, RoadsideStep = 2.3f;

    static readonly Color Asphalt = Color.Hex("#6C7A94"), Verge = Color.Hex("#F2E3B8"), Meadow = Color.Hex("#8FD466"), Shade = Color.Hex("#82C85A");

    /// <summary>How far it has gone.</summary>
    public float Way;

    public static float LaneX(int lane) => Width / Lanes * (lane + 0.5f) - Width / 2;

    protected override void Draw(Painter painter)
    {
        painter.Fill(Area, Meadow);
        for (var y = Area.Min.Y - Way % 4; y < Area.Max.Y; y += 4) painter.Fill(new Rect(new(Area.Min.X, MathF.Max(y, Area.Min.Y)), new(Area.Max.X, y + 2)), Shade);
        painter.Fill(Rect.Around(Area.Middle, new(Width + 0.9f, Area.Size.Y)), Verge);
        painter.Fill(Rect.Around(Area.Middle, new(Width + 0.3f, Area.Size.Y)), Asphalt);
        for (var lane = 1; lane < Lanes; lane++)
            for (var y = Area.Min.Y - Way % DashStep; y < Area.Max.Y; y += DashStep)
                painter.Plate(Rect.Around(new Vector2(Width / Lanes * lane - Width / 2, y), new(0.12f, DashLength)), 0.06f, Theme.White.WithAlpha(0.85f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            for (var place = (int)MathF.Floor((Way + Area.Min.Y) / RoadsideStep); place * RoadsideStep - Way < Area.Max.Y + 2; place++)
            {
                var number = Math.Abs(place * 7 + side * 3);
                var (look, width) = Props.Roadside[number % Props.Roadside.Length];
                painter.Draw(look, Rect.Around(new Vector2(side * (6.9f + number % 5 * 0.8f), place * RoadsideStep - Way), new(width)));
            }
    }
}

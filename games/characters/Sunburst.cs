namespace Whale.Characters;

/// <summary>Rays that turn slowly behind a reward.</summary>
sealed class Sunburst : Drawable
{
    const int RayCount = 12;
    const double DegreesPerSecond = 20;

    static readonly Art Rays = Art.Svg(200, 200, string.Concat(Enumerable.Range(0, RayCount).Select(Ray)));

    /// <summary>Size of the sunburst, from 0 (invisible) to 1.</summary>
    public float RelativeSize { get; set; }

    static string Ray(int number) =>
        $"""<path fill="#FFE58A" transform="rotate({number * 360 / RayCount} 100 100)" d="M100 100L90 4H110Z"/>""";

    protected override void Draw(Painter painter)
    {
        if (RelativeSize == 0) return;
        var halfSize = Area.Size.Y / 2 * RelativeSize;
        var angle = (float)(Time.Now * DegreesPerSecond % 360);
        painter.SetOrigin(Area.Center, angle);
        painter.Draw(Rays, new Rect(new(-halfSize), new(halfSize)));
    }
}

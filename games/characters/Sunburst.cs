namespace Whale.Characters;

/// <summary>Rays that turn slowly behind a reward.</summary>
sealed class Sunburst : Drawable
{
    static readonly Art Rays = Art.Svg(200, 200, string.Concat(Enumerable.Range(0, 12).Select(i =>
        $"""<path fill="#FFE58A" transform="rotate({i * 30} 100 100)" d="M100 100L90 4H110Z"/>""")));

    /// <summary>Size of the sunburst, from 0 (invisible) to 1.</summary>
    public float Strength { get; set; }

    protected override void Draw(Painter painter)
    {
        if (Strength == 0) return;
        var half = Area.Size.Y / 2 * Strength;
        painter.SetOrigin(Area.Center, (float)(Time.Now * 20 % 360));
        painter.Draw(Rays, new Rect(new(-half), new(half)));
    }
}

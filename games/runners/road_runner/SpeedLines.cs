namespace Whale.Runners.RoadRunner;

/// <summary>White streaks that rush past the car while it is faster than usual.</summary>
public sealed class SpeedLines : Drawable
{
    const int Count = 26;

    static readonly Material Air = new() { SelfIllumination = 1 };

    public required Node Car { get; init; }

    /// <summary>Opacity of the speed lines, from 0 to 1.</summary>
    public float Strength { get; set; }

    protected override void Draw(Painter painter)
    {
        if (Strength <= 0) return;
        var color = Color.White.WithAlpha(Strength * 0.7f);
        for (var i = 0; i < Count; i++)
        {
            // Each line flies from far ahead (0) to behind the car (1), over and over. Steps of 0.618 and of 137 degrees, which come from
            // the golden ratio, spread the lines evenly along the road and around the car.
            var progress = (float)((Time.Now * 1.6 + i * 0.618) % 1);
            var offset = Angles.Direction(i * 137) * (7 + i % 5 * 1.4f);
            // The absolute value keeps the lines above the ground.
            var position = new Vector3(offset.X, 4 + MathF.Abs(offset.Y), 60 - progress * 75) + Car.Position;
            var transform = Matrix4x4.CreateScale(0.14f, 0.14f, 9) * Matrix4x4.CreateTranslation(position);
            painter.Draw(Mesh.LowPolySphere, Air, transform, color);
        }
    }
}

/*
 * Computes each disc's place and size afresh from its index and the shared age, so discs keep no
 * state.
 */
using System.Numerics;

namespace Whale.Kit;

/// <summary>Small discs that fly apart, fall and go out.</summary>
sealed class Sparks : Drawable
{
    public const float Seconds = 0.8f;

    const int Count = 18;
    const float Speed = 900;
    const float Fall = 500;

    float age;

    public Color Color { get; init; }

    protected override void OnUpdate() => age += Time.Delta;

    protected override void Draw(Painter painter)
    {
        // Stops at 0, because a negative value would make the square root below NaN.
        var left = MathF.Max(0, 1 - age / Seconds);
        for (var i = 0; i < Count; i++)
        {
            var way = Angles.Direction(i * 137.5f) * (0.45f + i * 0.37f % 0.55f);
            // The outward speed drops evenly to zero at Seconds, while the fall keeps
            // accelerating.
            var at = way * Speed * age * (1 - age / Seconds / 2) - new Vector2(0, Fall * age * age / 2);
            var size = (26 + i * 7 % 24) * MathF.Sqrt(left);
            painter.Plate(Rect.Around(at, new(size)), size / 2, i % 3 == 0 ? Theme.White : Color);
        }
    }
}

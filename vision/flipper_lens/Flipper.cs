using System.Numerics;
using Whale.Vision.Optotypes;

namespace Whale.Vision.FlipperLens;

/// <summary>The two pairs of lenses on a stick. They turn over each time the example shows another E.</summary>
sealed class Flipper : Drawable
{
    const float Turn = 0.25f;

    static readonly Color[] Lenses = [Theme.Blue.WithAlpha(0.55f), Theme.Coral.WithAlpha(0.55f)];

    float time;

    protected override void OnEnable() => time = 0;
    protected override void OnUpdate() => time += Time.Delta;

    protected override void Draw(Painter painter)
    {
        var (round, moment) = ((int)(time / DirectionExample.Seconds), time % DirectionExample.Seconds / DirectionExample.Seconds);
        var turns = round + Ease.Smooth(MathF.Min(1, moment / Turn));
        var size = Area.Size.X;
        painter.Plate(Rect.Around(Area.Middle, new(size, 20)), 10, Theme.Ink);
        for (var pair = 0; pair < Lenses.Length; pair++)
        {
            var height = MathF.Cos((turns + pair) * MathF.PI);
            foreach (var side in (ReadOnlySpan<float>)[-0.25f, 0.25f])
            {
                var lens = Rect.Around(Area.Middle + new Vector2(side, height * 0.24f) * size, new Vector2(0.42f, 0.42f * MathF.Abs(height)) * size);
                painter.Plate(lens, size, Lenses[pair]);
                painter.Rim(lens, size, 10, Theme.Ink);
            }
        }
    }
}

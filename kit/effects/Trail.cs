using System.Numerics;

namespace Whale.Kit;

/// <summary>The way that a thing came in the last moments, as a tail that gets thinner and fades.</summary>
public sealed class Trail : Drawable
{
    readonly List<(Vector2 At, double Time)> way = [];

    /// <summary>It lies behind the thing.</summary>
    public Trail() => Order = -1;

    public Color Color { get; set; } = Theme.White;

    /// <summary>How thick it is at the thing, in the world's units.</summary>
    public float Width { get; set; } = 0.4f;

    public float Seconds { get; set; } = 0.4f;

    /// <summary>Forgets the way, for a thing that jumps to another place.</summary>
    public void Clear() => way.Clear();

    protected override void OnLateUpdate()
    {
        while (way.Count > 0 && way[0].Time < Time.Now - Seconds) way.RemoveAt(0);
        way.Add((Node.Position2D, Time.Now));
    }

    protected override void Draw(Painter painter)
    {
        var fromWorld = Node.FromWorld;
        var scale = 1 / Node.Scale.X;
        for (var i = way.Count - 1; i > 0; i--)
        {
            var (from, to) = (way[i], way[i - 1]);
            var thickness = Width * MathF.Max(0.2f, 1 - (float)(Time.Now - to.Time) / Seconds);
            var steps = Math.Clamp((int)(Vector2.Distance(from.At, to.At) / thickness * 7), 1, 12);
            for (var step = 0; step < steps; step++)
            {
                var share = step / (float)steps;
                var left = 1 - (float)(Time.Now - double.Lerp(from.Time, to.Time, share)) / Seconds;
                if (left <= 0) return;
                var at = Vector3.Transform(new Vector3(Vector2.Lerp(from.At, to.At, share), Node.Position.Z), fromWorld).XY();
                var size = Width * scale * left;
                painter.Plate(Rect.Around(at, new(size)), size / 2, Color.WithAlpha(Color.A * left * left * 0.35f));
            }
        }
    }
}

using System.Numerics;

namespace Whale.Media.ColouringBook;

/// <summary>A stroke while the pen is on the paper. Afterwards only what it drew stays.</summary>
public sealed class Line : Component
{
    /// <summary>Seconds from one drip to the next.</summary>
    const float DripPause = 0.15f;

    readonly List<PaintLine> drips = [];
    Curve curve = null!;
    double previousTime;

    public required Engine.Line lineRenderer;
    public required string[] colors;

    /// <summary>Whether paint runs down from it.</summary>
    public bool createPaintLines;

    /// <summary>Whether the pen only touched the paper.</summary>
    public bool IsDot => curve.Points.All(point => Vector2.Distance(point, curve.Points[0]) < Curve.Gap);

    protected override void OnCreate() => (curve, previousTime) = (new Curve(lineRenderer.Points), Time.Now);

    public void AddPoint(Vector2 point)
    {
        curve.Add(point);
        if (!createPaintLines || Time.Now - previousTime < DripPause) return;
        previousTime = Time.Now;
        CreatePaintLine(point);
    }

    void CreatePaintLine(Vector2 from)
    {
        var width = lineRenderer.Width;
        var drip = new PaintLine(from.X, from.Y, Random.Range(0.2f, 1.3f), width * Random.Range(0.2f, 0.7f), width * Random.Range(0.1f, 0.4f));
        drips.Add(drip);
        drip.Show(Node, lineRenderer, seconds: Random.Range(0.5f, 3f));
    }

    public Drawn Finish()
    {
        Destroy();
        var points = curve.Points.SelectMany(point => (float[])[MathF.Round(point.X, 3), MathF.Round(point.Y, 3)]);
        return new Drawn(lineRenderer.Width, lineRenderer.IsRound, colors, [.. points], [.. drips]);
    }
}

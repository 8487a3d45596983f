namespace Whale.Media.ColouringBook;

/// <summary>A stroke that the child is drawing. When it ends, this component is destroyed, and the drawn line stays.</summary>
public sealed class Line : Component
{
    /// <summary>Seconds from one drip to the next.</summary>
    const float DripPause = 0.15f;

    readonly List<PaintLine> drips = [];
    Curve curve = null!;
    double previousTime;

    public required DrawingContents page;

    /// <summary>Width, colours and texture of the stroke.</summary>
    public required DrawnLine pen;

    /// <summary>Whether paint drips from the stroke.</summary>
    public bool createPaintLines;

    /// <summary>Whether a second finger has ended the stroke. A very short stroke is then discarded.</summary>
    public bool isInterrupted;

    public Engine.Line lineRenderer = null!;

    /// <summary>Whether the stroke is too short to keep.</summary>
    bool IsTooShort => (isInterrupted || !pen.IsRound) && lineRenderer.Points.Zip(lineRenderer.Points.Skip(1), Vector2.Distance).Sum() < (pen.Texture == "" ? Curve.Gap : pen.Width);

    protected override void OnCreate()
    {
        lineRenderer = Node.Add(pen.Begin());
        (curve, previousTime) = (new Curve(lineRenderer.Points), Time.Now);
    }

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
        var line = Node.AddChild("PaintLine").Add(drip.Line(pen.Colors));
        line.Animate(0, drip.Length, Random.Range(0.5f, 3f), length => line.Points[1] = new(from.X, from.Y - length)).Ease(Ease.Out);
    }

    protected override void OnDestroy()
    {
        if (IsTooShort)
        {
            Node.Destroy();
            return;
        }
        var points = curve.Points.SelectMany(point => (float[])[MathF.Round(point.X, 3), MathF.Round(point.Y, 3)]);
        page.Add(pen with { Points = [.. points], Drips = [.. drips] }, Node);
    }
}

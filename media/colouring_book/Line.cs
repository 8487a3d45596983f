namespace Whale.Media.ColouringBook;

/// <summary>A stroke that the child is drawing. When it ends, this component is destroyed, and the drawn line stays.</summary>
public sealed class Line : Component
{
    /// <summary>Seconds from one drip to the next.</summary>
    const float DripPause = 0.15f;

    /// <summary>Minimum length of a stroke that can't be a dot and has no texture, in page units. Shorter ones are discarded.</summary>
    const float MinLength = 0.05f;

    public required DrawingContents page;

    /// <summary>Width, colours and texture of the stroke.</summary>
    public required DrawnLine style;

    /// <summary>Minimum distance between successive positions of the pen, in page units.</summary>
    public required float offsetBetweenPoints;

    /// <summary>Whether paint drips from the stroke. Each drip is a <see cref="PaintLine"/>.</summary>
    public bool createPaintLines;

    /// <summary>Whether a second finger has ended the stroke. A very short stroke is then discarded.</summary>
    public bool isInterrupted;

    /// <summary>Displays the stroke, and stays when this component is destroyed.</summary>
    public Engine.Line lineRenderer = null!;

    readonly List<PaintLine> drips = [];
    Curve curve = null!;

    /// <summary>Time of the last drip, or of the stroke's start.</summary>
    double previousTime;

    protected override void OnCreate()
    {
        lineRenderer = Node.Add(style.CreateEmptyLine());
        curve = new Curve(output: lineRenderer.Points, offsetBetweenPoints, style.IsSmooth);
        previousTime = Time.Now;
    }

    public void AddPoint(Vector2 point)
    {
        curve.Add(point);
        if (!createPaintLines || Time.Now - previousTime < DripPause) return;
        previousTime = Time.Now;
        CreatePaintLine(point);
    }

    /// <summary>Lets paint drip from a point of the stroke.</summary>
    void CreatePaintLine(Vector2 from)
    {
        var length = Random.Range(0.2f, 1.3f);
        var width = lineRenderer.Width * Random.Range(0.2f, 0.7f);
        var endWidth = lineRenderer.Width * Random.Range(0.1f, 0.4f);
        var drip = new PaintLine(from.X, from.Y, length, width, endWidth);
        drips.Add(drip);

        var line = Node.AddChild("PaintLine").Add(drip.CreateLine(style.Colors));
        var seconds = Random.Range(0.5f, 3f);
        line.Animate(0, drip.Length, seconds, SetLength).Ease(Ease.Out);

        void SetLength(float currentLength) => line.Points[1] = new(from.X, from.Y - currentLength);
    }

    protected override void OnDestroy()
    {
        if (IsTooShort())
        {
            Node.Destroy();
            return;
        }
        var coordinates = curve.Points.SelectMany(point => (float[])[MathF.Round(point.X, 3), MathF.Round(point.Y, 3)]);
        page.Add(style with { Points = [.. coordinates], Drips = [.. drips] }, Node);
    }

    /// <summary>Whether the stroke is too short to keep. A tap with a round pen is kept, because it should leave a dot.</summary>
    bool IsTooShort()
    {
        var mayBeDot = style.IsRound && !isInterrupted;
        if (mayBeDot) return false;
        var smoothedPoints = lineRenderer.Points;
        var length = smoothedPoints.Zip(smoothedPoints.Skip(1), Vector2.Distance).Sum();
        // The texture of a garland is a stamp, which is only shown whole. So a line with a texture must be as long as a stamp is wide.
        var hasTexture = style.Texture != "";
        var minLength = hasTexture ? style.Width : MinLength;
        return length < minLength;
    }
}

namespace Whale.Tests.Flashes;

/// <summary>
/// Looks for flashes all over a window. They can bring on a fit where more than a quarter of a field flashes more than three times a
/// second that an eye sees within ten degrees.
/// </summary>
sealed class FlashDetector
{
    /// <summary>Of a field.</summary>
    public const float MostShare = 0.25f;

    const int FramesPerSecond = 60;

    /// <summary>Parts of the window, and along a field, as a child sees them who sits half a metre before 24 inches.</summary>
    const int Columns = 48, Rows = 27, Field = 8;

    /// <summary>Pixels along a part: enough for its mean light.</summary>
    const int PartSize = 8;

    public static readonly Vector2 Window = new Vector2(Columns, Rows) * PartSize;

    public const int FieldSize = Field * PartSize;

    static readonly float[] Light = [.. Enumerable.Range(0, 256).Select(value => ScreenCell.LightOf(value / 255f))];

    readonly ScreenCell[] cells = [.. Enumerable.Range(0, Columns * Rows).Select(_ => new ScreenCell())];
    readonly List<BrightnessChanges> flashing = [];
    readonly Queue<Photo> lastSecond = [];
    int frames, framesAbove;

    /// <summary>The largest share of a field that ever flashed too often.</summary>
    public float Worst { get; private set; }

    /// <summary>When that was, and where in the window the field lies.</summary>
    public float Second { get; private set; }
    public Vector2 Position { get; private set; }

    /// <summary>The second before, if too much flashed.</summary>
    public Photo[] Photos { get; private set; } = [];

    /// <summary>For how many seconds too much flashed.</summary>
    public float SecondsAbove => framesAbove / (float)FramesPerSecond;

    public void See(Photo photo)
    {
        frames++;
        lastSecond.Enqueue(photo);
        if (lastSecond.Count > FramesPerSecond) lastSecond.Dequeue();
        for (var i = 0; i < cells.Length; i++) cells[i].See(Mean(photo, i % Columns * PartSize, i / Columns * PartSize));

        var (fraction, position) = new[] { WorstField(cell => cell.Light), WorstField(cell => cell.Red) }.MaxBy(field => field.Share);
        if (fraction > MostShare) framesAbove++;
        if (fraction <= Worst) return;
        (Worst, Second, Position) = (fraction, frames / (float)FramesPerSecond, position);
        if (fraction > MostShare) Photos = [.. lastSecond];
    }

    static Vector3 Mean(Photo photo, int left, int top)
    {
        var sum = Vector3.Zero;
        for (var y = top; y < top + PartSize; y++)
        {
            var row = photo.Pixels.Slice((y * photo.Width + left) * 4, PartSize * 4);
            for (var i = 0; i < row.Length; i += 4) sum += new Vector3(Light[row[i]], Light[row[i + 1]], Light[row[i + 2]]);
        }
        return sum / (PartSize * PartSize);
    }

    (float Share, Vector2 Position) WorstField(Func<ScreenCell, BrightnessChanges> of)
    {
        var (most, position) = (0, default(Vector2));
        if (!Array.Exists(cells, cell => of(cell).IsFlashing)) return default;
        for (var top = 0; top <= Rows - Field; top++)
        {
            for (var left = 0; left <= Columns - Field; left++)
            {
                flashing.Clear();
                for (var y = top; y < top + Field; y++)
                    foreach (var cell in cells.AsSpan(y * Columns + left, Field))
                        if (of(cell).IsFlashing) flashing.Add(of(cell));
                if (flashing.Count <= most) continue;
                var together = flashing.Max(swings => flashing.Count(swings.GoesWith));
                if (together > most) (most, position) = (together, new Vector2(left, top) * PartSize);
            }
        }
        return (most / (float)(Field * Field), position);
    }
}

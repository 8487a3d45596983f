namespace Whale.Tests.Flashes;

/// <summary>
/// Finds flashes that can cause a seizure: more than three per second, in more than a quarter of a ten-degree visual field.
/// </summary>
sealed class FlashDetector
{
    /// <summary>Largest fraction of a ten-degree visual field that may flash.</summary>
    public const float MaxFraction = 0.25f;

    const int FramesPerSecond = 60;

    const int Columns = 48, Rows = 27;

    /// <summary>Width and height of a ten-degree visual field, in cells, on a 24-inch display that is viewed from half a metre.</summary>
    const int Field = 8;

    /// <summary>Width and height of a cell in pixels.</summary>
    const int CellSize = 8;

    public static readonly Vector2 Window = new Vector2(Columns, Rows) * CellSize;

    public const int FieldSize = Field * CellSize;

    static readonly float[] Light = [.. Enumerable.Range(0, 256).Select(value => ScreenCell.LightOf(value / 255f))];

    readonly ScreenCell[] cells = [.. Enumerable.Range(0, Columns * Rows).Select(_ => new ScreenCell())];
    readonly List<BrightnessChanges> flashing = [];
    readonly Queue<Screenshot> lastSecond = [];
    int frames, framesAbove;

    /// <summary>Strongest flashing so far, from 0 to 1. Anything above <see cref="MaxFraction"/> can cause a seizure.</summary>
    public float Worst { get; private set; }

    /// <summary>Time of the strongest flashing, in seconds since the first frame.</summary>
    public float Second { get; private set; }

    /// <summary>Upper left corner of the part of the window where the flashing was strongest, in pixels.</summary>
    public Vector2 Position { get; private set; }

    /// <summary>Screenshots of the 60 frames leading up to the strongest flashing.</summary>
    public Screenshot[] Screenshots { get; private set; } = [];

    /// <summary>Seconds during which the flashing exceeded <see cref="MaxFraction"/>.</summary>
    public float SecondsAbove => framesAbove / (float)FramesPerSecond;

    public void See(Screenshot screenshot)
    {
        frames++;
        lastSecond.Enqueue(screenshot);
        if (lastSecond.Count > FramesPerSecond) lastSecond.Dequeue();
        for (var i = 0; i < cells.Length; i++) cells[i].See(Mean(screenshot, i % Columns * CellSize, i / Columns * CellSize));

        var (fraction, position) = new[] { WorstField(cell => cell.Light), WorstField(cell => cell.Red) }.MaxBy(field => field.Fraction);
        if (fraction > MaxFraction) framesAbove++;
        if (fraction <= Worst) return;
        (Worst, Second, Position) = (fraction, frames / (float)FramesPerSecond, position);
        if (fraction > MaxFraction) Screenshots = [.. lastSecond];
    }

    static Vector3 Mean(Screenshot screenshot, int left, int top)
    {
        var sum = Vector3.Zero;
        for (var y = top; y < top + CellSize; y++)
        {
            var row = screenshot.Pixels.Slice((y * screenshot.Width + left) * 4, CellSize * 4);
            for (var i = 0; i < row.Length; i += 4) sum += new Vector3(Light[row[i]], Light[row[i + 1]], Light[row[i + 2]]);
        }
        return sum / (CellSize * CellSize);
    }

    (float Fraction, Vector2 Position) WorstField(Func<ScreenCell, BrightnessChanges> of)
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
                // Counts only areas of the screen that flash at the same time, so that a moving object doesn't count as a flash.
                var together = flashing.Max(swings => flashing.Count(swings.GoesWith));
                if (together > most) (most, position) = (together, new Vector2(left, top) * CellSize);
            }
        }
        return (most / (float)(Field * Field), position);
    }
}

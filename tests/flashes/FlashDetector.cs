namespace Whale.Tests.Flashes;

/// <summary>
/// Finds flashes that can cause a seizure: more than three per second, in more than a quarter of a ten-degree visual field.
/// </summary>
sealed class FlashDetector
{
    /// <summary>Largest fraction of a ten-degree visual field that may flash.</summary>
    const float MaxFraction = 0.25f;

    const int FramesPerSecond = 60;

    /// <summary>Width and height of a cell in pixels.</summary>
    const int CellSize = 8;

    /// <summary>Width and height of a ten-degree visual field, in pixels.</summary>
    public const int FieldSize = ScreenCell.FieldCells * CellSize;

    /// <summary>Size of the window in which flashes are detected, in pixels.</summary>
    public static readonly Vector2 WindowSize = new Vector2(ScreenCell.Columns, ScreenCell.Rows) * CellSize;

    /// <summary>The linear light, from 0 to 1, for each possible byte of a screenshot.</summary>
    static readonly float[] LightOfByte = [.. Enumerable.Range(0, 256).Select(value => ScreenCell.LightOf(value / 255f))];

    readonly ScreenCell[] cells = [.. Enumerable.Range(0, ScreenCell.Count).Select(_ => new ScreenCell())];
    readonly Queue<Screenshot> lastSecond = [];

    /// <summary>
    /// The changes in each flashing cell of the visual field that is being checked. The list is reused to avoid allocations.
    /// </summary>
    readonly List<BrightnessChanges> flashes = [];

    int frameCount;
    int dangerousFrameCount;

    /// <summary>
    /// The largest fraction of a ten-degree visual field that has flashed so far. Anything above <see cref="MaxFraction"/> can cause a
    /// seizure.
    /// </summary>
    public float WorstFraction { get; private set; }

    public bool HasDangerousFlash => WorstFraction > MaxFraction;

    /// <summary>Time of the strongest flashing, in seconds since the first frame.</summary>
    public float WorstSecond { get; private set; }

    /// <summary>Upper left corner of the visual field where the flashing was strongest, in pixels.</summary>
    public Vector2 WorstPosition { get; private set; }

    /// <summary>Screenshots of the 60 frames leading up to the strongest flashing, or none if it isn't dangerous.</summary>
    public Screenshot[] Screenshots { get; private set; } = [];

    /// <summary>Seconds during which the flashing exceeded <see cref="MaxFraction"/>.</summary>
    public float DangerousSeconds => dangerousFrameCount / (float)FramesPerSecond;

    /// <summary>Checks the next frame.</summary>
    public void See(Screenshot screenshot)
    {
        frameCount++;
        lastSecond.Enqueue(screenshot);
        if (lastSecond.Count > FramesPerSecond) lastSecond.Dequeue();

        for (var i = 0; i < cells.Length; i++)
        {
            var left = i % ScreenCell.Columns * CellSize;
            var top = i / ScreenCell.Columns * CellSize;
            cells[i].Record(MeanColor(screenshot, left, top));
        }

        var worstLightField = FindWorstField(changesOf: cell => cell.Light);
        var worstRedField = FindWorstField(changesOf: cell => cell.Red);
        var worstField = worstRedField.Fraction > worstLightField.Fraction ? worstRedField : worstLightField;

        var isDangerous = worstField.Fraction > MaxFraction;
        if (isDangerous) dangerousFrameCount++;
        if (worstField.Fraction <= WorstFraction) return;

        WorstFraction = worstField.Fraction;
        WorstSecond = frameCount / (float)FramesPerSecond;
        WorstPosition = worstField.Position;
        if (isDangerous) Screenshots = [.. lastSecond];
    }

    /// <summary>Returns the mean colour of a cell in linear RGB.</summary>
    static Vector3 MeanColor(Screenshot screenshot, int left, int top)
    {
        const int bytesPerPixel = 4; // red, green, blue, alpha
        var sum = Vector3.Zero;
        for (var y = top; y < top + CellSize; y++)
        {
            var firstPixel = y * screenshot.Width + left;
            var row = screenshot.Pixels.Slice(firstPixel * bytesPerPixel, CellSize * bytesPerPixel);
            for (var i = 0; i < row.Length; i += bytesPerPixel)
                sum += new Vector3(LightOfByte[row[i]], LightOfByte[row[i + 1]], LightOfByte[row[i + 2]]);
        }
        return sum / (CellSize * CellSize);
    }

    /// <summary>Finds the ten-degree visual field with the most cells that flash at the same time.</summary>
    (float Fraction, Vector2 Position) FindWorstField(Func<ScreenCell, BrightnessChanges> changesOf)
    {
        if (!Array.Exists(cells, cell => changesOf(cell).IsFlashing)) return default;

        var maxCount = 0;
        var position = Vector2.Zero;
        for (var top = 0; top <= ScreenCell.Rows - ScreenCell.FieldCells; top++)
        {
            for (var left = 0; left <= ScreenCell.Columns - ScreenCell.FieldCells; left++)
            {
                CollectFlashes(changesOf, left, top);
                if (flashes.Count <= maxCount) continue;

                // Counts only cells that flash at the same time, so that a moving object doesn't count as a flash.
                var count = flashes.Max(CountSimultaneousFlashes);
                if (count <= maxCount) continue;

                maxCount = count;
                position = new Vector2(left, top) * CellSize;
            }
        }
        return (maxCount / (float)(ScreenCell.FieldCells * ScreenCell.FieldCells), position);

        int CountSimultaneousFlashes(BrightnessChanges flash) => flashes.Count(flash.FlashesTogetherWith);
    }

    /// <summary>Fills <see cref="flashes"/> with the flashing cells of the visual field that begins at this column and row.</summary>
    void CollectFlashes(Func<ScreenCell, BrightnessChanges> changesOf, int left, int top)
    {
        flashes.Clear();
        for (var y = top; y < top + ScreenCell.FieldCells; y++)
        {
            foreach (var cell in cells.AsSpan(y * ScreenCell.Columns + left, ScreenCell.FieldCells))
            {
                var changes = changesOf(cell);
                if (changes.IsFlashing) flashes.Add(changes);
            }
        }
    }
}

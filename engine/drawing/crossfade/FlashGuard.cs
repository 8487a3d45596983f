namespace Whale.Engine;

/// <summary>Finds areas of the window that are about to flash because a child hammers or shakes something.</summary>
public sealed class FlashGuard
{
    /// <summary>
    /// A child hammers or shakes something if they press, release or move it in at least this many frames of a second. Three taps take six.
    /// </summary>
    const int MinHastyFrames = 6;

    /// <summary>
    /// At most this many cells may flash together in one place. They cover a sixth of a ten-degree visual field, and a quarter would be
    /// dangerous.
    /// </summary>
    const int MaxFlashingCells = 10;

    /// <summary>Cells that are at most this far from a flashing one count as flashing, too, because they often flash next.</summary>
    const int Margin = 2;

    const double FrameSeconds = 1.0 / BrightnessChanges.FramesPerSecond;

    readonly ScreenCell[] cells = [.. Enumerable.Range(0, ScreenCell.Count).Select(_ => new ScreenCell())];

    readonly HashSet<int> flashingCells = [];

    /// <summary>One bit for each frame, with the latest frame in the lowest bit. 1 means that the child did something.</summary>
    ulong activeFrames;

    /// <summary>Time up to which the colours have been recorded.</summary>
    double recordedTime;

    /// <summary>Time of the latest activity that has been recorded.</summary>
    double recordedActivityTime;

    /// <summary>Indices of the cells that would flash dangerously if they changed once more.</summary>
    public IReadOnlySet<int> FlashingCells => flashingCells;

    /// <summary>Whether the child hammers or shakes something.</summary>
    public bool IsChildHasty => BitOperations.PopCount(activeFrames & BrightnessChanges.LastSecondMask) >= MinHastyFrames;

    /// <summary>Records the colours in the window, and updates <see cref="FlashingCells"/>.</summary>
    /// <param name="linearColors">Mean colour of each cell in linear RGB.</param>
    /// <param name="activityTime">Time at which the child last did something new, in seconds.</param>
    /// <param name="time">Current time in seconds.</param>
    public void See(ReadOnlySpan<Vector3> linearColors, double activityTime, double time)
    {
        Record(linearColors, activityTime, time);
        flashingCells.Clear();
        if (!IsChildHasty) return;
        FindFlashingCells(changesOf: static cell => cell.Light);
        FindFlashingCells(changesOf: static cell => cell.Red);
    }

    /// <summary>Records 60 frames per second, whatever the refresh rate of the display is.</summary>
    void Record(ReadOnlySpan<Vector3> linearColors, double activityTime, double time)
    {
        recordedTime = Math.Max(recordedTime, time - 1); // Older changes don't matter.
        while (recordedTime < time - FrameSeconds / 2)
        {
            for (var i = 0; i < cells.Length; i++) cells[i].See(linearColors[i]);
            var isNewActivity = activityTime > recordedActivityTime;
            activeFrames = activeFrames << 1 | (isNewActivity ? 1UL : 0);
            recordedActivityTime = activityTime;
            recordedTime += FrameSeconds;
        }
    }

    /// <param name="changesOf">Returns the changes in either the brightness or the redness of a cell.</param>
    void FindFlashingCells(Func<ScreenCell, BrightnessChanges> changesOf)
    {
        for (var i = 0; i < cells.Length; i++)
        {
            var changes = changesOf(cells[i]);
            if (!changes.IsAboutToFlash) continue;
            // All visual fields that contain the cell lie within this distance.
            var surroundingCells = ScreenCell.IndicesAround(i, distance: ScreenCell.FieldCells - 1);
            var flashingCellCount = surroundingCells.Count(FlashesTogetherWithCell);
            if (flashingCellCount > MaxFlashingCells) flashingCells.UnionWith(ScreenCell.IndicesAround(i, Margin));

            bool FlashesTogetherWithCell(int index)
            {
                var otherChanges = changesOf(cells[index]);
                return otherChanges.IsAboutToFlash && otherChanges.FlashesTogetherWith(changes);
            }
        }
    }
}

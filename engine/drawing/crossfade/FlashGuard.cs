namespace Whale.Engine;

/// <summary>
/// Finds areas of the window that might flash in the next frame because a child hammers something. They have to keep their previous picture,
/// and may change again as soon as this is no longer a flash.
/// </summary>
public sealed class FlashGuard
{
    /// <summary>A child who presses something in at least this many frames of a second hammers it.</summary>
    const int MinHastyFrames = 3;

    /// <summary>
    /// At most this many cells may flash together in one place. They cover an eighth of a ten-degree visual field, and a quarter would be
    /// dangerous.
    /// </summary>
    const int MaxFlashingCells = 8;

    /// <summary>The colours are measured quickly, so they aren't exact. Changes that are almost large enough to count have to count, too.</summary>
    const float Sensitivity = 1.25f;

    /// <summary>Cells that are at most this far from a flashing one keep their picture, too, because they often flash next.</summary>
    const int Margin = 2;

    /// <summary>Number of columns or rows from one checked visual field to the next. Checking all of them would take too long.</summary>
    const int FieldStep = 2;

    const double FrameSeconds = 1.0 / BrightnessChanges.FramesPerSecond;

    readonly ScreenCell[] cells = [.. Enumerable.Range(0, ScreenCell.Count).Select(_ => new ScreenCell(Sensitivity))];

    /// <summary>Colour that each cell had in the latest frame, as the child saw it.</summary>
    readonly Vector3[] shownColors = new Vector3[ScreenCell.Count];

    /// <summary>Colour of the picture that fades out in each cell.</summary>
    readonly Vector3[] oldColors = new Vector3[ScreenCell.Count];

    readonly HashSet<int> heldCells = [];

    /// <summary>For each cell, whether it might flash if the child saw the frame as the game has drawn it.</summary>
    readonly bool[] mightFlash = new bool[ScreenCell.Count];

    /// <summary>Cells that might flash in the visual field that is being checked. The list is reused to avoid allocations.</summary>
    readonly List<int> cellsInField = [];

    /// <summary>One bit for each frame, with the latest frame in the lowest bit. 1 means that the child pressed something.</summary>
    ulong pressFrames;

    /// <summary>Time up to which the colours have been recorded.</summary>
    double recordedTime;

    /// <summary>Time of the latest press that has been recorded.</summary>
    double recordedPressTime;

    /// <summary>Indices of the cells that have to keep their previous picture in this frame.</summary>
    public IReadOnlySet<int> HeldCells => heldCells;

    /// <summary>Whether the child hammers something.</summary>
    public bool IsChildHasty
    {
        get
        {
            var pressFramesOfLastSecond = pressFrames & BrightnessChanges.LastSecondMask;
            return BitOperations.PopCount(pressFramesOfLastSecond) >= MinHastyFrames;
        }
    }

    /// <summary>Records that the latest frame begins to fade out in these cells.</summary>
    public void BeginFade(IEnumerable<int> cellIndices)
    {
        foreach (var cell in cellIndices) oldColors[cell] = shownColors[cell];
    }

    /// <summary>Updates <see cref="HeldCells"/> for a frame that the child hasn't seen yet.</summary>
    /// <param name="colors">Mean colour of each cell in linear RGB, as the game has drawn it.</param>
    /// <param name="opacities">Opacity with which the picture that fades out still covers each cell.</param>
    /// <param name="pressTime">Time at which the child last pressed something, in seconds.</param>
    /// <param name="time">Current time in seconds.</param>
    public void CheckFrame(ReadOnlySpan<Vector3> colors, ReadOnlySpan<float> opacities, double pressTime, double time)
    {
        Record(pressTime, time);
        heldCells.Clear();
        if (IsChildHasty) HoldFlashingCells(colors);
        for (var i = 0; i < shownColors.Length; i++)
        {
            if (!heldCells.Contains(i)) shownColors[i] = ScreenCell.Blend(colors[i], oldColors[i], opacities[i]);
        }
    }

    /// <summary>Adds the cells that might flash to <see cref="HeldCells"/>, unless they cover only a small area.</summary>
    void HoldFlashingCells(ReadOnlySpan<Vector3> colors)
    {
        for (var i = 0; i < cells.Length; i++)
        {
            var brightness = ScreenCell.BrightnessOf(colors[i]);
            mightFlash[i] = cells[i].Light.MightFlash(brightness);
        }
        HoldCellsInAllFields(changesOf: static cell => cell.Light);

        for (var i = 0; i < cells.Length; i++)
        {
            var redness = ScreenCell.RednessOf(colors[i]);
            mightFlash[i] = cells[i].Red.MightFlash(redness);
        }
        HoldCellsInAllFields(changesOf: static cell => cell.Red);
    }

    /// <param name="changesOf">Returns the changes in either the brightness or the redness of a cell.</param>
    void HoldCellsInAllFields(Func<ScreenCell, BrightnessChanges> changesOf)
    {
        if (!mightFlash.Contains(true)) return;
        for (var row = 0; row <= ScreenCell.Rows - ScreenCell.FieldCells; row += FieldStep)
        {
            for (var column = 0; column <= ScreenCell.Columns - ScreenCell.FieldCells; column += FieldStep)
                HoldCellsInField(changesOf, column, row);
        }
    }

    /// <summary>Checks the ten-degree visual field that begins at this column and row.</summary>
    void HoldCellsInField(Func<ScreenCell, BrightnessChanges> changesOf, int column, int row)
    {
        cellsInField.Clear();
        for (var y = row; y < row + ScreenCell.FieldCells; y++)
        {
            for (var x = column; x < column + ScreenCell.FieldCells; x++)
            {
                var index = y * ScreenCell.Columns + x;
                if (mightFlash[index]) cellsInField.Add(index);
            }
        }
        if (cellsInField.Count <= MaxFlashingCells) return;

        foreach (var index in cellsInField)
        {
            var changes = changesOf(cells[index]);
            var togetherCount = cellsInField.Count(other => changesOf(cells[other]).FlashesTogetherWith(changes));
            if (togetherCount > MaxFlashingCells) heldCells.UnionWith(ScreenCell.IndicesAround(index, Margin));
        }
    }

    /// <summary>
    /// Records what the child has seen until now, as 60 frames per second, whatever the refresh rate of the display is.
    /// </summary>
    void Record(double pressTime, double time)
    {
        recordedTime = Math.Max(recordedTime, time - 1); // Older changes don't matter.
        while (recordedTime < time - FrameSeconds / 2)
        {
            for (var i = 0; i < cells.Length; i++) cells[i].Record(shownColors[i]);
            var isNewPress = pressTime > recordedPressTime;
            pressFrames = pressFrames << 1 | (isNewPress ? 1UL : 0);
            recordedPressTime = pressTime;
            recordedTime += FrameSeconds;
        }
    }
}

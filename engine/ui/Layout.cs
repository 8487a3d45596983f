namespace Whale.Engine;

/// <summary>
/// Arranges the boxes of its visible children in rows and columns, and makes its own box as large as they need. It reacts when children are
/// added, removed, hidden or resized. It ignores a child that stretches with the box, such as a background.
/// </summary>
public sealed class Layout : Component
{
    /// <summary>Boxes that the layout arranges, row by row from the top.</summary>
    readonly List<Box> items = [];

    readonly List<float> columnWidths = [];
    readonly List<float> rowHeights = [];

    /// <summary>The <see cref="Fingerprint"/> after the items were last arranged.</summary>
    int arrangedFingerprint;

    /// <summary>Number of columns. By default, all children are in one row.</summary>
    public int Columns { get; set; } = int.MaxValue;

    public Vector2 Gap { get; set; }

    /// <summary>Space at the left and right (x), and at the top and bottom (y).</summary>
    public Vector2 Padding { get; set; }

    public Vector2 MinSize { get; set; }

    /// <summary>Alignment of items in their cells, and of all cells in the box, from (0, 0) at the bottom left to (1, 1).</summary>
    public Vector2 Align { get; set; } = new(0.5f);

    /// <summary>Whether this layout isn't an item of another one, which would arrange it.</summary>
    internal bool IsOutermost => !Node.Parent || Node.Parent.Get<Layout>() is not { IsRunning: true };

    protected internal override void OnEnable() => World.Layouts.Add(this);
    protected internal override void OnDisable() => World.Layouts.Remove(this);

    /// <summary>Arranges the items immediately, instead of just before the frame is drawn.</summary>
    public void Arrange()
    {
        FindItems();
        if (Fingerprint() == arrangedFingerprint) return;
        MeasureCells();
        PlaceItems();
        // Placing the items has changed the size of the box, which is a part of the fingerprint.
        arrangedFingerprint = Fingerprint();
    }

    /// <summary>Collects the items. Arranges inner layouts first, because their boxes then have their final size.</summary>
    void FindItems()
    {
        items.Clear();
        foreach (var child in Node.Children)
        {
            if (!child.IsActive || child.Get<Box>() is not { } box) continue;
            var isStretched = box.AnchorMin != box.AnchorMax;
            if (isStretched) continue;
            if (child.Get<Layout>() is { IsRunning: true } innerLayout) innerLayout.Arrange();
            items.Add(box);
        }
    }

    /// <summary>Returns a hash of everything that the arrangement depends on.</summary>
    int Fingerprint()
    {
        var hash = new HashCode();
        hash.Add((Columns, Gap, Padding, MinSize, Align, Node.Get<Box>()?.Size));
        foreach (var item in items) hash.Add((item, item.Size, item.Pivot));
        return hash.ToHashCode();
    }

    /// <summary>Measures columns and rows. A column is as wide as its widest item, and a row as tall as its tallest.</summary>
    void MeasureCells()
    {
        columnWidths.Clear();
        rowHeights.Clear();
        for (var i = 0; i < items.Count; i++)
        {
            var column = i % Columns;
            var row = i / Columns;
            if (column == columnWidths.Count) columnWidths.Add(0);
            if (row == rowHeights.Count) rowHeights.Add(0);
            columnWidths[column] = MathF.Max(columnWidths[column], items[i].Size.X);
            rowHeights[row] = MathF.Max(rowHeights[row], items[i].Size.Y);
        }
    }

    /// <summary>Resizes the box to fit all cells, and puts each item into its cell.</summary>
    void PlaceItems()
    {
        var contentSize = new Vector2(TotalLength(columnWidths, Gap.X), TotalLength(rowHeights, Gap.Y));
        var boxSize = Vector2.Max(contentSize + Padding * 2, MinSize);
        var box = Node.GetOrAdd<Box>();
        box.Size = boxSize;

        // If MinSize makes the box larger than its content, Align distributes the free space.
        var freeSpace = boxSize - Padding * 2 - contentSize;
        var left = box.Corner.X + Padding.X + freeSpace.X * Align.X;
        var boxTop = box.Corner.Y + boxSize.Y;
        var spaceAbove = freeSpace.Y * (1 - Align.Y); // At an Align of 0, all free space is above the content.
        var top = boxTop - Padding.Y - spaceAbove;
        var cellTopLeft = new Vector2(left, top);
        for (var i = 0; i < items.Count; i++)
        {
            var column = i % Columns;
            var row = i / Columns;
            if (column == 0) cellTopLeft.X = left;
            var cellSize = new Vector2(columnWidths[column], rowHeights[row]);
            PlaceItem(items[i], cellTopLeft, cellSize);
            cellTopLeft.X += cellSize.X + Gap.X;
            var isEndOfRow = column == Columns - 1;
            if (isEndOfRow) cellTopLeft.Y -= cellSize.Y + Gap.Y;
        }
    }

    void PlaceItem(Box item, Vector2 cellTopLeft, Vector2 cellSize)
    {
        var cellBottomLeft = cellTopLeft - new Vector2(0, cellSize.Y);
        var itemBottomLeft = cellBottomLeft + (cellSize - item.Size) * Align;
        item.Node.LocalPosition2D = itemBottomLeft + item.Size * item.Pivot;
    }

    /// <summary>Returns the length of all columns or rows, with the gaps between them.</summary>
    static float TotalLength(List<float> lengths, float gap)
    {
        var totalLength = MathF.Max(0, lengths.Count - 1) * gap;
        foreach (var length in lengths) totalLength += length;
        return totalLength;
    }
}

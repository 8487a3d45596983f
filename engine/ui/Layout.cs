namespace Whale.Engine;

/// <summary>
/// Arranges the boxes of its visible children in rows and columns, and makes its own box as large as they need. It reacts when children are
/// added, removed, hidden or resized. It ignores a child that stretches with the box, such as a background.
/// </summary>
public sealed class Layout : Component
{
    readonly List<Box> items = [];
    readonly List<float> widths = [];
    readonly List<float> heights = [];
    int arranged;

    /// <summary>Number of columns. By default, all children are in one row.</summary>
    public int Columns { get; set; } = int.MaxValue;

    public Vector2 Gap { get; set; }

    /// <summary>Space at the left and right (x), and at the top and bottom (y).</summary>
    public Vector2 Padding { get; set; }

    public Vector2 MinSize { get; set; }

    /// <summary>Alignment of items in their cells, and of all cells in the box, from (0, 0) at the bottom left to (1, 1).</summary>
    public Vector2 Align { get; set; } = new(0.5f);

    /// <summary>Arranges the items immediately, instead of just before the frame is drawn.</summary>
    public void Arrange()
    {
        Gather();
        var state = Fingerprint();
        if (state == arranged) return;
        Measure();
        Place();
        arranged = Fingerprint();
    }

    protected internal override void OnEnable() => World.Layouts.Add(this);
    protected internal override void OnDisable() => World.Layouts.Remove(this);

    internal bool IsOutermost => !Node.Parent || Node.Parent.Get<Layout>() is not { IsRunning: true };

    void Gather()
    {
        items.Clear();
        foreach (var child in Node.Children)
        {
            if (!child.IsActive || child.Get<Box>() is not { } box || box.AnchorMin != box.AnchorMax) continue;
            if (child.Get<Layout>() is { IsRunning: true } inner) inner.Arrange();
            items.Add(box);
        }
    }

    int Fingerprint()
    {
        var hash = new HashCode();
        hash.Add((Columns, Gap, Padding, MinSize, Align, Node.Get<Box>()?.Size));
        foreach (var item in items) hash.Add((item, item.Size, item.Pivot));
        return hash.ToHashCode();
    }

    /// <summary>Measures columns and rows. A column is as wide as its widest item, and a row as tall as its tallest.</summary>
    void Measure()
    {
        widths.Clear();
        heights.Clear();
        for (var i = 0; i < items.Count; i++)
        {
            var (column, row) = (i % Columns, i / Columns);
            if (column == widths.Count) widths.Add(0);
            if (row == heights.Count) heights.Add(0);
            widths[column] = MathF.Max(widths[column], items[i].Size.X);
            heights[row] = MathF.Max(heights[row], items[i].Size.Y);
        }
    }

    void Place()
    {
        var content = new Vector2(Length(widths, Gap.X), Length(heights, Gap.Y));
        var size = Vector2.Max(content + Padding * 2, MinSize);
        var box = Node.GetOrAdd<Box>();
        box.Size = size;

        var spare = size - Padding * 2 - content;
        var (left, top) = (box.Corner.X + Padding.X + spare.X * Align.X, box.Corner.Y + size.Y - Padding.Y - spare.Y * (1 - Align.Y));
        var corner = new Vector2(left, top);
        for (var i = 0; i < items.Count; i++)
        {
            var (column, row) = (i % Columns, i / Columns);
            if (column == 0) corner.X = left;
            var cell = new Vector2(widths[column], heights[row]);
            var item = items[i];
            item.Node.LocalPosition2D = corner - new Vector2(0, cell.Y) + (cell - item.Size) * Align + item.Size * item.Pivot;
            corner.X += cell.X + Gap.X;
            if (column == Columns - 1) corner.Y -= cell.Y + Gap.Y;
        }
    }

    static float Length(List<float> parts, float gap)
    {
        var length = MathF.Max(0, parts.Count - 1) * gap;
        foreach (var part in parts) length += part;
        return length;
    }
}

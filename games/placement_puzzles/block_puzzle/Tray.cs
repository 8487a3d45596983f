namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>The wooden tray, where the shapes lie until the child drags them to the grid.</summary>
static class Tray
{
    /// <summary>Largest scale of the shapes.</summary>
    const float MaxZoom = 0.9f;

    /// <summary>Gap between two shapes.</summary>
    const float Gap = 26;

    static readonly Rect Area = Rect.Around(new(505, 10), new(800, 620));

    /// <summary>
    /// Sets the <see cref="ShapeObject.TrayPosition"/> and the <see cref="ShapeObject.TrayZoom"/> of each shape. The shapes lie in rows, in
    /// the given order. All have the same scale, which is as large as the tray allows.
    /// </summary>
    /// <param name="shapes">Sorted by height, because a row is as tall as its tallest shape.</param>
    public static void Arrange(ShapeObject[] shapes)
    {
        var zoom = MaxZoom;
        var rows = ArrangeInRows(shapes, zoom);
        while (!HasRoomFor(rows, zoom))
        {
            zoom *= 0.97f;
            rows = ArrangeInRows(shapes, zoom);
        }

        var spareHeight = (Area.Size.Y - rows.Sum(row => HeightOf(row, zoom))) / rows.Count;
        var top = Area.Max.Y;
        foreach (var row in rows)
        {
            var height = HeightOf(row, zoom) + spareHeight;
            var spareWidth = (Area.Size.X - row.Sum(shape => WidthOf(shape, zoom))) / row.Count;
            var left = Area.Min.X;
            foreach (var shape in row)
            {
                var width = WidthOf(shape, zoom) + spareWidth;
                shape.TrayPosition = new(left + width / 2, top - height / 2);
                shape.TrayZoom = zoom;
                left += width;
            }
            top -= height;
        }
    }

    static List<List<ShapeObject>> ArrangeInRows(ShapeObject[] shapes, float zoom)
    {
        var rows = new List<List<ShapeObject>>();
        var freeWidth = 0f;
        foreach (var shape in shapes)
        {
            var width = WidthOf(shape, zoom);
            if (width > freeWidth)
            {
                rows.Add([]);
                freeWidth = Area.Size.X;
            }
            rows[^1].Add(shape);
            freeWidth -= width;
        }
        return rows;
    }

    static bool HasRoomFor(List<List<ShapeObject>> rows, float zoom)
    {
        var isTooTall = rows.Sum(row => HeightOf(row, zoom)) > Area.Size.Y;
        // Each row is filled only up to the width of the tray, unless its first shape alone is wider.
        var isTooWide = rows.Exists(row => row.Sum(shape => WidthOf(shape, zoom)) > Area.Size.X);
        return !isTooTall && !isTooWide;
    }

    static float WidthOf(ShapeObject shape, float zoom) => shape.CoveredSize.X * zoom + Gap;
    static float HeightOf(List<ShapeObject> row, float zoom) => row.Max(shape => shape.CoveredSize.Y) * zoom + Gap;

    /// <summary>
    /// Returns the shape in the tray that the finger touches, or null. The nearest shape counts, because children often miss small shapes.
    /// </summary>
    public static ShapeObject? ShapeAt(Vector2 finger, IEnumerable<ShapeObject> shapes)
    {
        // The nearest place may be empty, because its shape lies on the grid. Such a touch picks up no shape.
        var nearestShape = shapes.MinBy(shape => shape.DistanceInTray(finger))!;
        var isInTray = nearestShape.PlacedCell == null;
        var isNear = nearestShape.DistanceInTray(finger) < Area.Size.Y / 3;
        return isInTray && isNear ? nearestShape : null;
    }

    public static void Draw(Painter painter)
    {
        var tray = Area.Grown(34);
        // The lighter wood leaves a strip of the dark one free, which looks like the tray's lower edge.
        var trayWithoutEdge = new Rect(tray.Min + new Vector2(0, 12), tray.Max);
        painter.RoundedRect(tray, Theme.Radius, Props.DarkWoodColor);
        painter.RoundedRect(trayWithoutEdge, Theme.Radius, Props.WoodColor);
        painter.RoundedRect(Area.Grown(10), Theme.Radius / 2, Props.EmptyColor);
    }
}

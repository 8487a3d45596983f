namespace Whale.Frame;

/// <summary>Arranges the games of a category in a grid.</summary>
sealed class GameGrid : Component
{
    const int MaxColumns = 6;
    const float Gap = 24, RowsInSight = 3.3f, TextHeight = 88, Edges = 32;

    static readonly Vector2 MaxGame = new(560, 420);

    ScrollList list = null!;
    (Vector2 Room, int Games) known;

    protected override void OnCreate()
    {
        list = Node.GetInParents<ScrollList>()!;
        Node.Get<Layout>()!.Gap = new(Gap);
    }

    protected override void OnEnable() => known = default;

    protected override void OnUpdate()
    {
        var room = list.Node.Get<Box>()!.Size;
        if (known == (room, Node.Children.Count(icon => icon.IsActive))) return;
        Node[] icons = [.. Node.Children.Where(icon => icon.IsActive)];
        known = (room, icons.Length);
        list.Content.Node.Sized(room.X, room.Y);
        Arrange(icons, room);
    }

    void Arrange(Node[] icons, Vector2 room)
    {
        var fewestColumns = Math.Clamp((icons.Length + 2) / 3, 1, MaxColumns);
        var columns = Enumerable.Range(fewestColumns, MaxColumns + 1 - fewestColumns).Reverse()
            .OrderByDescending(columns => PictureIn(SizeIn(columns))).ThenBy(columns => Rows(columns) * columns).First();
        var size = SizeIn(columns);
        Node.Get<Layout>()!.Columns = columns;
        foreach (var icon in icons)
        {
            icon.Sized(size.X, size.Y);
            icon.GetInChildren<Picture>()!.Size = new(PictureIn(size));
            icon.GetInChildren<Label>()!.MaxWidth = size.X - Edges;
        }

        float Rows(int columns) => MathF.Ceiling(icons.Length / (float)columns);

        Vector2 SizeIn(int columns)
        {
            var rows = Math.Clamp(Rows(columns), 1, RowsInSight);
            var scrollBar = rows == RowsInSight ? 30 : 0;
            var free = room - new Vector2(scrollBar, 0) + new Vector2(Gap - 2 * Theme.ButtonDepth);
            return Vector2.Min(free / new Vector2(columns, rows) - new Vector2(Gap), MaxGame);
        }
    }

    static float PictureIn(Vector2 size) => MathF.Min(size.X - Edges, size.Y - TextHeight);
}

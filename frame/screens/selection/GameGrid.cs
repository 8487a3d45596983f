namespace Whale.Frame;

/// <summary>Arranges the games of a category in a grid.</summary>
sealed class GameGrid : Component
{
    const int MaxColumns = 6;
    const float Gap = 24;

    /// <summary>If there are more rows than this, the list scrolls. The cut-off row shows that there are more games.</summary>
    const float MaxVisibleRows = 3.3f;

    const float TextHeight = 88;

    /// <summary>Width of a button's left and right edge together.</summary>
    const float EdgeWidth = 32;

    static readonly Vector2 MaxButtonSize = new(560, 420);

    ScrollList list = null!;

    /// <summary>The available size and the number of games for which the grid was arranged last.</summary>
    (Vector2 Size, int GameCount) arrangedFor;

    protected override void OnCreate()
    {
        list = Node.GetInParents<ScrollList>()!;
        Node.Get<Layout>()!.Gap = new(Gap);
    }

    /// <summary>Arranges the games again, because others may have been chosen for this week.</summary>
    protected override void OnEnable() => arrangedFor = default;

    protected override void OnUpdate()
    {
        var availableSize = list.Node.Get<Box>()!.Size;
        var gameCount = Node.Children.Count(button => button.IsActive);
        if (arrangedFor == (availableSize, gameCount)) return;
        arrangedFor = (availableSize, gameCount);
        list.Content.Node.Sized(availableSize.X, availableSize.Y); // the minimum size, with which few games are centred
        Arrange([.. Node.Children.Where(button => button.IsActive)], availableSize);
    }

    /// <summary>Chooses the number of columns with which the pictures are largest and the fewest cells stay empty.</summary>
    void Arrange(Node[] buttons, Vector2 availableSize)
    {
        // Enough columns for three rows, if possible.
        var minColumns = Math.Clamp((buttons.Length + 2) / 3, 1, MaxColumns);
        var possibleColumns = Enumerable.Range(minColumns, MaxColumns + 1 - minColumns);
        // If several numbers are equally good, the first one wins, which is the largest.
        var bestColumns = possibleColumns.Reverse()
            .OrderByDescending(columns => PictureSizeIn(ButtonSizeFor(columns)))
            .ThenBy(EmptyCellsFor)
            .First();

        Node.Get<Layout>()!.Columns = bestColumns;
        var buttonSize = ButtonSizeFor(bestColumns);
        foreach (var button in buttons)
        {
            button.Sized(buttonSize.X, buttonSize.Y);
            button.GetInChildren<Picture>()!.Size = new(PictureSizeIn(buttonSize));
            button.GetInChildren<Label>()!.MaxWidth = buttonSize.X - EdgeWidth;
        }

        float RowsFor(int columns) => MathF.Ceiling(buttons.Length / (float)columns);
        float EmptyCellsFor(int columns) => RowsFor(columns) * columns - buttons.Length;

        Vector2 ButtonSizeFor(int columns)
        {
            var visibleRows = Math.Clamp(RowsFor(columns), 1, MaxVisibleRows);
            var scrollBarWidth = visibleRows == MaxVisibleRows ? 30 : 0;
            var listSize = availableSize - new Vector2(scrollBarWidth, 0);
            const float listPadding = 2 * Theme.ButtonDepth; // on both sides together
            // Each cell consists of a button and a gap. The last gap may lie outside the list, so the cells get the space of one more gap.
            var sizeOfAllCells = listSize + new Vector2(Gap - listPadding);
            var cellSize = sizeOfAllCells / new Vector2(columns, visibleRows);
            return Vector2.Min(cellSize - new Vector2(Gap), MaxButtonSize);
        }
    }

    static float PictureSizeIn(Vector2 buttonSize) => MathF.Min(buttonSize.X - EdgeWidth, buttonSize.Y - TextHeight);
}

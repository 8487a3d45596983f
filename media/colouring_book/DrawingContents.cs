namespace Whale.Media.ColouringBook;

/// <summary>
/// The open page with the child's marks (lines, fills and stamps). The latest marks are "wet": each has its own node. The older ones are
/// "dry": they are merged into one picture, so that a page with thousands of marks stays fast.
/// </summary>
public sealed class DrawingContents : Component
{
    /// <summary>At most this many marks have nodes of their own.</summary>
    const int MaxWetMarks = 12;

    /// <summary>
    /// Longest time for which opening a page may block the app. A page that needs longer appears later, with all its marks at once.
    /// </summary>
    static readonly TimeSpan MaxBlockingTime = TimeSpan.FromSeconds(0.1);

    readonly History history = new();

    /// <summary>For each page that the child has left, the marks that were undone there. Its file doesn't contain them.</summary>
    readonly Dictionary<Shape, Mark[]> undoneMarks = [];

    /// <summary>Nodes of the latest visible marks, oldest first.</summary>
    readonly List<Node> wetMarks = [];

    /// <summary>Number of marks that are merged into <see cref="DryMarksPicture"/>.</summary>
    int dryMarkCount;

    DrawingFile file = null!;

    /// <summary>Merges marks into one picture. Created only when needed, because it uses a lot of memory.</summary>
    MergedMarks MergedMarks => field ??= new();

    /// <summary>Shows the child's older marks, flattened into one picture.</summary>
    public required Picture DryMarksPicture { get; init; }

    /// <summary>Contains the picture's outline, which is drawn above everything that the child paints.</summary>
    public required Node Outline { get; init; }

    /// <summary>Shown until the page is open.</summary>
    public required Node LoadingRing { get; init; }

    /// <summary>The open page. <see cref="GameManager"/> opens the first one when it starts, so before the first update.</summary>
    public Shape Shape { get; private set; } = null!;

    /// <summary>Merges the older marks of a page that is being opened, on a background thread. The result is their number.</summary>
    internal Task<int> MergingOlderMarks { get; private set; } = Task.FromResult(0);

    /// <summary>Whether the page is visible, so that the child can draw on it.</summary>
    public bool IsOpen { get; private set; }

    public bool CanUnDo => IsOpen && history.CanUnDo;
    public bool CanRedo => IsOpen && history.CanRedo;

    /// <summary>Number of marks that the child hasn't undone.</summary>
    public int Count => history.DoneCount;

    /// <summary>The latest mark that the child hasn't undone, or null.</summary>
    public Mark? Last => history.Last;

    // ---- Opening a page ----

    public void Open(Shape shape)
    {
        if (IsOpen) undoneMarks[Shape] = [.. history.UndoneMarks];
        ClearPage();
        Shape = shape;
        // If the drawing couldn't be saved earlier, it is still in memory.
        file = DrawingFile.FindUnsaved(World, shape) ?? new DrawingFile(World, shape);
        file.DeleteErasedMarks();
        foreach (var mark in file.Marks) history.AddToPool(mark);

        Mark[] olderMarks = [.. history.Pool.SkipLast(MaxWetMarks)];
        dryMarkCount = olderMarks.Length;
        // Undone marks are invisible, so they are added only after the visible ones have been chosen for merging.
        history.AddUndone(undoneMarks.GetValueOrDefault(shape, []));

        MergingOlderMarks = Task.FromResult(0);
        if (dryMarkCount > 0) MergingOlderMarks = Log.Watch(Task.Run(() => MergedMarks.Add(olderMarks, shape)));
        Task.WaitAny([MergingOlderMarks], MaxBlockingTime);
        ShowPageWhenReady();
    }

    /// <summary>Removes everything that belongs to the previous page.</summary>
    void ClearPage()
    {
        IsOpen = false;
        if (dryMarkCount > 0)
        {
            MergedMarks.Stop();
            Task.WaitAny(MergingOlderMarks); // Unlike Wait, WaitAny doesn't throw the task's exception, which is already logged.
            MergedMarks.RestoreSnapshot(maxCount: 0); // empties the picture
        }
        DryMarksPicture.Art = null;
        history.CleanPool();
        foreach (var line in Outline.Children) line.Destroy();
        while (wetMarks.Count > 0) RemoveWetMark(wetMarks.Count - 1);
    }

    protected override void OnUpdate() => ShowPageWhenReady();

    /// <summary>Shows the page as soon as its older marks are merged.</summary>
    void ShowPageWhenReady()
    {
        var isReady = MergingOlderMarks.IsCompleted;
        LoadingRing.IsActive = !isReady;
        if (IsOpen || !isReady) return;
        IsOpen = true;
        foreach (var line in Shape.Outline()) Outline.AddChild("Line").Add(line);
        UpdateDryPicture();
        ShowWetMarks();
    }

    // ---- Changing the drawing ----

    /// <summary>Adds a mark on top of all others.</summary>
    public Node Add(Mark mark)
    {
        var node = CreateNode(mark);
        Add(mark, node);
        return node;
    }

    /// <summary>Adds a mark that already has a node, such as a line that the child has just finished.</summary>
    public void Add(Mark mark, Node node)
    {
        history.AddToPool(mark);
        AddWetMark(mark, node);
    }

    public void UnDo()
    {
        if (!CanUnDo) return;
        // The latest mark can be undone only if it has its own node.
        if (wetMarks.Count == 0) SeparateLatestDryMarks();
        history.UnDo();
        RemoveWetMark(wetMarks.Count - 1);
        file.RemoveLast();
    }

    public void Redo()
    {
        if (!CanRedo) return;
        history.Redo();
        var mark = Last!;
        AddWetMark(mark, CreateNode(mark));
    }

    /// <summary>Erases the page, unless it is empty.</summary>
    public void Clean()
    {
        if (CanUnDo && Last is not WipedPage) Add(new WipedPage());
    }

    // ---- Wet and dry marks ----

    /// <summary>Saves the mark, and merges the oldest wet mark if there are too many.</summary>
    void AddWetMark(Mark mark, Node node)
    {
        wetMarks.Add(node);
        file.Add(mark);
        if (wetMarks.Count <= MaxWetMarks) return;
        MergeOldestMarks(1);
        RemoveWetMark(0);
    }

    /// <summary>Gives the latest merged marks nodes of their own again, so that they can be undone.</summary>
    void SeparateLatestDryMarks()
    {
        var wantedDryCount = Math.Max(0, history.DoneCount - MaxWetMarks);
        // The snapshot may lack some of the wanted marks, so these are merged again.
        dryMarkCount = MergedMarks.RestoreSnapshot(maxCount: wantedDryCount);
        var missingDryCount = wantedDryCount - dryMarkCount;
        MergeOldestMarks(missingDryCount);
        ShowWetMarks();
    }

    void ShowWetMarks()
    {
        foreach (var mark in history.Pool.Take(dryMarkCount..history.DoneCount)) wetMarks.Add(CreateNode(mark));
    }

    /// <summary>Merges this many marks into <see cref="DryMarksPicture"/>, oldest first.</summary>
    void MergeOldestMarks(int count)
    {
        if (count > 0) MergedMarks.Add([.. history.Pool.Skip(dryMarkCount).Take(count)], Shape);
        dryMarkCount += count;
        UpdateDryPicture();
    }

    void UpdateDryPicture() => DryMarksPicture.Art = dryMarkCount > 0 ? MergedMarks.Art : null;

    void RemoveWetMark(int index)
    {
        wetMarks[index].Destroy();
        wetMarks.RemoveAt(index);
    }

    Node CreateNode(Mark mark)
    {
        var node = Node.AddChild(mark.GetType().Name);
        mark.Show(node, Shape);
        return node;
    }
}

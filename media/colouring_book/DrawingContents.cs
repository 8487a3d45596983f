namespace Whale.Media.ColouringBook;

/// <summary>The open page with the child's lines, fills and stamps.</summary>
public sealed class DrawingContents : Component
{
    const int MaxWet = 12;

    /// <summary>
    /// Longest time for which opening a page may block the app. A page that needs longer appears later, with all its marks at once.
    /// </summary>
    static readonly TimeSpan MaxDelay = TimeSpan.FromSeconds(0.1);

    readonly History history = new();

    /// <summary>
    /// Nodes of the latest visible marks (lines, fills and stamps). Older marks have no nodes, because they are merged into one picture.
    /// </summary>
    readonly List<Node> wet = [];

    DrawingFile file = null!;
    int dry;

    /// <summary>Merges the older marks of a page that is being opened, on a background thread.</summary>
    Task drying = Task.CompletedTask;

    /// <summary>Merges lines, fills and stamps into one picture. Created only when needed, because it uses a lot of memory.</summary>
    DryPaint Paint => field ??= new();

    /// <summary>Shows the child's older lines, fills and stamps, flattened into one picture.</summary>
    public required Picture DryMarks { get; init; }

    /// <summary>Contains the picture's outline, which is drawn above everything that the child paints.</summary>
    public required Node Outline { get; init; }

    /// <summary>Shown until the page is open.</summary>
    public required Node LoadingRing { get; init; }

    public Shape Shape { get; private set; } = null!;

    /// <summary>Whether the page is visible, so that the child can draw on it.</summary>
    public bool IsOpen { get; private set; }

    public bool CanUnDo => IsOpen && history.CanUnDo;
    public bool CanRedo => IsOpen && history.CanRedo;

    /// <summary>Number of lines, fills and stamps that the child hasn't undone.</summary>
    public int Count => history.Done;

    /// <summary>The latest line, fill or stamp that the child hasn't undone, or null.</summary>
    public Mark? Last => history.Last;

    public void Open(Shape shape)
    {
        if (dry > 0)
        {
            Paint.Stop();
            Task.WaitAny(drying);
            Paint.GoBack(0);
        }
        history.CleanPool();
        (Shape, file) = (shape, DrawingFile.Waiting(World, shape) ?? new DrawingFile(World, shape));
        file.ForgetWiped();
        foreach (var mark in file.Marks) history.AddToPool(mark);

        IsOpen = false;
        DryMarks.Art = null;
        foreach (var line in Outline.Children) line.Destroy();
        while (wet.Count > 0) RemoveNode(wet.Count - 1);
        Mark[] older = [.. history.Pool.SkipLast(MaxWet)];
        dry = older.Length;
        drying = dry > 0 ? Log.Watch(Task.Run(() => Paint.Add(older, shape))) : Task.CompletedTask;
        Task.WaitAny([drying], MaxDelay);
        OnUpdate();
    }

    /// <summary>Shows the page as soon as its older marks are merged.</summary>
    protected override void OnUpdate()
    {
        LoadingRing.IsActive = !drying.IsCompleted;
        if (IsOpen || !drying.IsCompleted) return;
        IsOpen = true;
        foreach (var line in Shape.Outline()) Outline.AddChild("Line").Add(line);
        Dry(0);
        ShowWet();
    }

    /// <summary>Adds a line, fill or stamp on top of all others.</summary>
    public Node Add(Mark mark)
    {
        var node = Show(mark);
        Add(mark, node);
        return node;
    }

    /// <summary>Adds a mark that already has a node, such as a line that the child has just finished.</summary>
    public void Add(Mark mark, Node node)
    {
        history.AddToPool(mark);
        Append(mark, node);
    }

    public void UnDo()
    {
        if (!CanUnDo) return;
        if (wet.Count == 0) Unmerge();
        history.UnDo();
        RemoveNode(wet.Count - 1);
        file.RemoveLast();
    }

    public void Redo()
    {
        if (!CanRedo) return;
        history.Redo();
        Append(Last!, Show(Last!));
    }

    public void Clean()
    {
        if (CanUnDo && Last is not WipedPage) Add(new WipedPage());
    }

    void Append(Mark mark, Node node)
    {
        wet.Add(node);
        file.Add(mark);
        if (wet.Count <= MaxWet) return;
        Dry(1);
        RemoveNode(0);
    }

    /// <summary>Separates the latest merged marks again, so that they can be undone.</summary>
    void Unmerge()
    {
        var wanted = Math.Max(0, history.Done - MaxWet);
        dry = Paint.GoBack(wanted);
        Dry(wanted - dry);
        ShowWet();
    }

    void ShowWet()
    {
        foreach (var mark in history.Pool.Take(dry..history.Done)) wet.Add(Show(mark));
    }

    /// <summary>Merges this many lines, fills and stamps into the picture <see cref="DryMarks"/>, oldest first.</summary>
    void Dry(int count)
    {
        if (count > 0) Paint.Add([.. history.Pool.Skip(dry).Take(count)], Shape);
        dry += count;
        DryMarks.Art = dry > 0 ? Paint.Art : null;
    }

    void RemoveNode(int index)
    {
        wet[index].Destroy();
        wet.RemoveAt(index);
    }

    Node Show(Mark mark)
    {
        var node = Node.AddChild(mark.GetType().Name);
        mark.Show(node, Shape);
        return node;
    }
}

namespace Whale.Media.ColouringBook;

/// <summary>The open page with the child's lines, fills and stamps.</summary>
public sealed class DrawingContents : Component
{
    const int MaxWet = 12;

    readonly History history = new();

    /// <summary>
    /// Nodes of the latest visible marks (lines, fills and stamps). Older marks have no nodes, because they are merged into one picture.
    /// </summary>
    readonly List<Node> wet = [];

    DrawingFile file = null!;
    int dry;

    /// <summary>Merges lines, fills and stamps into one picture. Created only when needed, because it uses a lot of memory.</summary>
    DryPaint Paint => field ??= new();

    /// <summary>Shows the child's older lines, fills and stamps, flattened into one picture.</summary>
    public required Picture DryMarks { get; init; }

    /// <summary>Contains the picture's outline, which is drawn above everything that the child paints.</summary>
    public required Node Outline { get; init; }

    public Shape Shape { get; private set; } = null!;
    public bool CanUnDo => history.CanUnDo;
    public bool CanRedo => history.CanRedo;

    /// <summary>Number of lines, fills and stamps that the child hasn't undone.</summary>
    public int Count => history.Done;

    /// <summary>The latest line, fill or stamp that the child hasn't undone, or null.</summary>
    public Mark? Last => history.Last;

    public void Open(Shape shape)
    {
        history.CleanPool();
        if (dry > 0) Paint.GoBack(dry = 0);
        (Shape, file) = (shape, DrawingFile.Waiting(World, shape) ?? new DrawingFile(World, shape));
        file.ForgetWiped();
        foreach (var mark in file.Marks) history.AddToPool(mark);
        foreach (var line in Outline.Children) line.Destroy();
        foreach (var line in shape.Outline()) Outline.AddChild("Line").Add(line);
        ShowAll();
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
        if (wet.Count == 0) ShowAll();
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

    void ShowAll()
    {
        while (wet.Count > 0) RemoveNode(wet.Count - 1);
        var wanted = Math.Max(0, history.Done - MaxWet);
        if (dry > 0) dry = Paint.GoBack(wanted);
        Dry(wanted - dry);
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

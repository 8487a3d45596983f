namespace Whale.Media.ColouringBook;

/// <summary>The open page with the child's lines, fills and stamps.</summary>
public sealed class DrawingContents : Component
{
    const int MaxWet = 12;

    readonly History history = new();

    /// <summary>
    /// Nodes of the latest marks (lines, fills and stamps). Older marks have no nodes, because they are merged into one picture.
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
        Remove(history.Done - dry, wet.Count - (history.Done - dry));
        history.AddToPool(mark);
        wet.Add(node);
        file.Add(mark);
        if (wet.Count <= MaxWet) return;
        Dry(1);
        Remove(0, 1);
    }

    public void UnDo()
    {
        if (!CanUnDo) return;
        if (history.Done == dry) ShowAll();
        history.UnDo();
        wet[history.Done - dry].Hide();
        file.RemoveLast();
    }

    public void Redo()
    {
        if (!CanRedo) return;
        wet[history.Done - dry].Show();
        history.Redo();
        file.Add(history.Last!);
    }

    public void Clean()
    {
        if (CanUnDo && Last is not WipedPage) Add(new WipedPage());
    }

    void ShowAll()
    {
        Remove(0, wet.Count);
        var wanted = Math.Max(0, history.Done - MaxWet);
        if (dry > 0) dry = Paint.GoBack(wanted);
        Dry(wanted - dry);
        foreach (var mark in history.Pool.Skip(dry)) wet.Add(Show(mark));
        foreach (var undone in wet.Skip(history.Done - dry)) undone.Hide();
    }

    /// <summary>Merges this many lines, fills and stamps into the picture <see cref="DryMarks"/>, oldest first.</summary>
    void Dry(int count)
    {
        if (count > 0) Paint.Add([.. history.Pool.Skip(dry).Take(count)], Shape);
        dry += count;
        DryMarks.Art = dry > 0 ? Paint.Art : null;
    }

    void Remove(int from, int count)
    {
        foreach (var node in wet.Skip(from).Take(count)) node.Destroy();
        wet.RemoveRange(from, count);
    }

    Node Show(Mark mark)
    {
        var node = Node.AddChild(mark.GetType().Name);
        mark.Show(node, Shape);
        return node;
    }
}

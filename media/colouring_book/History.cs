namespace Whale.Media.ColouringBook;

/// <summary>
/// All marks (lines, fills and stamps) on a page in order, with undo and redo. A new mark deletes those that the child has undone.
/// </summary>
public sealed class History
{
    /// <summary>The marks from the oldest to the latest, including undone ones. Not a pool of objects to use again.</summary>
    readonly List<Mark> pool = [];

    /// <summary>Index of the latest mark that hasn't been undone, or -1.</summary>
    int pointer = -1;

    /// <summary>Number of marks that haven't been undone.</summary>
    public int DoneCount => pointer + 1;

    public IReadOnlyList<Mark> Pool => pool;

    /// <summary>The marks that can be redone, in the order in which the child made them.</summary>
    public IEnumerable<Mark> UndoneMarks => pool.Skip(DoneCount);

    public bool CanUnDo => pointer >= 0;
    public bool CanRedo => DoneCount < pool.Count;

    /// <summary>The latest mark that hasn't been undone, or null.</summary>
    public Mark? Last => CanUnDo ? pool[pointer] : null;

    /// <summary>Adds a mark after those that haven't been undone.</summary>
    public void AddToPool(Mark mark)
    {
        var undoneCount = pool.Count - DoneCount;
        pool.RemoveRange(DoneCount, undoneCount);
        pool.Add(mark);
        pointer++;
    }

    /// <summary>Adds marks that are already undone, so that the child can redo them.</summary>
    public void AddUndone(IEnumerable<Mark> marks) => pool.AddRange(marks);

    public void UnDo() => pointer--;
    public void Redo() => pointer++;

    public void CleanPool()
    {
        pool.Clear();
        pointer = -1;
    }
}

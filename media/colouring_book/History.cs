namespace Whale.Media.ColouringBook;

/// <summary>All that was done to a page, in order. What is undone stays until something else is done.</summary>
public sealed class History
{
    readonly List<Mark> pool = [];

    /// <summary>Which one was done last; -1 on an empty page.</summary>
    int pointer = -1;

    /// <summary>How many marks are on the page, without those that were undone.</summary>
    public int Done => pointer + 1;

    /// <summary>Those that were undone come last.</summary>
    public IReadOnlyList<Mark> Pool => pool;

    public bool CanUnDo => pointer >= 0;
    public bool CanRedo => Done < pool.Count;
    public Mark? Last => CanUnDo ? pool[pointer] : null;

    public void AddToPool(Mark mark)
    {
        pool.RemoveRange(Done, pool.Count - Done);
        pool.Add(mark);
        pointer++;
    }

    public void UnDo() => pointer--;
    public void Redo() => pointer++;

    public void CleanPool()
    {
        pool.Clear();
        pointer = -1;
    }
}

namespace Whale.LinePuzzles.LiquidSort;

/// <summary>Leads through one level: which tube is poured into which, and whether all colours stand alone.</summary>
public sealed class dspLevelManager : Component
{
    const float TableHeight = -3.3f, WidestRow = 19.2f, WidestGap = 3.8f;

    public Template holderPrefab;
    public dspUIManager uiManager;

    readonly List<dspHolder> holders = [];
    readonly Stack<(int From, int To, int Amount)> undoStack = [];
    int shortestWay;
    bool isOver;

    public GameMode GameMode { get; private set; }
    public int No { get; private set; }
    public Level Level { get; private set; } = new([]);

    /// <summary>One tube pours at a time.</summary>
    public bool IsTransfer { get; private set; }

    public void Initialize(GameMode mode, int no)
    {
        CleanupResources();
        (GameMode, No, Level) = (mode, no, Level.Make(mode, no));
        shortestWay = Level.Solve()!.Length;
        var gap = MathF.Min(WidestGap, WidestRow / Level.Map.Count);
        for (var i = 0; i < Level.Map.Count; i++)
        {
            var holder = holderPrefab.Make(Node, new((i - (Level.Map.Count - 1) / 2f) * gap, TableHeight, 0)).Get<dspHolder>()!;
            holder.manager = this;
            holder.Node.Get<BoxCollider>()!.Size = new(MathF.Min(gap, 2.9f), 6);
            holder.Fill(Level.Map[i]);
            holder.Pop(1.08f).Delay(i * 0.06f);
            holders.Add(holder);
        }
        uiManager.ShowLevel(mode, no);
    }

    public void CleanupResources()
    {
        StopRoutines();
        foreach (var holder in holders) holder.Node.Destroy();
        holders.Clear();
        undoStack.Clear();
        (IsTransfer, isOver) = (false, false);
    }

    public void OnClickHolder(dspHolder holder)
    {
        if (IsTransfer || isOver) return;
        var (pending, to) = (holders.FindIndex(other => other.IsPending), holders.IndexOf(holder));
        if (holder.IsPending) holder.ClearPending();
        else if (pending >= 0 && Level.CanPour(pending, to))
        {
            var amount = Level.Pour(pending, to);
            undoStack.Push((pending, to, amount));
            Run(Transfer(pending, to, amount));
        }
        else
        {
            if (pending >= 0) holders[pending].ClearPending();
            if (Level.Map[to] == "") holder.Pop(1.05f);
            else holder.StartPending();
        }
    }

    public void OnClickUndo()
    {
        if (IsTransfer || isOver || !undoStack.TryPop(out var last)) return;
        if (holders.Find(holder => holder.IsPending) is { } pending) pending.ClearPending();
        Level.Move(last.To, last.From, last.Amount);
        Run(Transfer(last.To, last.From, last.Amount));
    }

    IEnumerator<Wait> Transfer(int from, int to, int amount)
    {
        IsTransfer = true;
        yield return Run(holders[from].MoveAndTransferLiquid(holders[to], amount, () => Settle(from, to)));
        IsTransfer = false;
        if (isOver) uiManager.ShowLevelComplete();
        else if (Level.IsStuck) uiManager.SuggestUndo();
    }

    void Settle(int from, int to)
    {
        holders[from].Fill(Level.Map[from]);
        holders[to].Fill(Level.Map[to]);
        if (Level.Map[to].Length == Level.Capacity && Level.Map[to].Distinct().Count() == 1)
        {
            Burst.At(holders[to].Node, new(0, 2, 0), BurstLook.Stars, width: 5).Order = 2;
            Sound.Play(Sounds.Right);
        }
        if (Level.IsSorted) OverTheGame();
    }

    void OverTheGame()
    {
        isOver = true;
        uiManager.Keep(StarsFor(undoStack.Count));
        Sound.Play(Sounds.Win);
        Celebrate();
    }

    /// <summary>Who looks ahead gets more than who tries everything. What was taken back doesn't count.</summary>
    int StarsFor(int pours) => pours <= shortestWay + 1 ? 3 : pours <= shortestWay * 3 / 2 + 1 ? 2 : 1;
}

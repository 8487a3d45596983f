namespace Whale.LinePuzzles.LiquidSort;

/// <summary>Runs a level: the child taps one tube and then another to pour, until each colour has a tube of its own.</summary>
public sealed class dspLevelManager : Game
{
    /// <summary>If there are more tubes than this, the first half of them stands on a shelf.</summary>
    const int LongestRow = 6;

    /// <summary>Height of the shelf above the table at a scale of 1.</summary>
    public const float ShelfHeight = 5.3f;

    /// <summary>Distance between neighbouring tubes when there are two rows.</summary>
    const float ShelfGap = 3;

    /// <summary>Largest distance between neighbouring tubes when there is only one row.</summary>
    const float WidestGap = 3.4f;

    /// <summary>Vertical position of the table and scale of the tubes, for one row of tubes and for two.</summary>
    static readonly (float Height, float Zoom)[] Rows = [(-3.25f, 1.1f), (-4, 0.8f)];

    static readonly string[] Toasts = ["真棒！", "好厉害！", "分得真清楚！", "太聪明了！"];

    public Template holderPrefab;
    public Node shelf, levelCompletePanel, modeCompletePanel;

    /// <summary>The levels of each mode.</summary>
    public LevelPacks packs;

    public Label levelText, tutorialText, toastText, completeText;
    public Button undoButton;

    readonly List<dspHolder> holders = [];
    readonly Stack<(int From, int To, int Amount)> undoStack = [];

    /// <summary>
    /// Next pour that the guide hand shows in the first level. It is cached, because the search is too slow for every frame.
    /// </summary>
    (int From, int To)? next;

    public Level Level { get; private set; } = new([]);

    /// <summary>Whether a tube is pouring. Only one can pour at a time.</summary>
    public bool IsTransfer { get; private set; }

    int No => packs.Levels.Current;

    protected override void ResetRound()
    {
        foreach (var holder in holders) holder.Node.Destroy();
        holders.Clear();
        undoStack.Clear();
        shelf.Hide();
        IsTransfer = false;
    }

    protected override void Begin()
    {
        Level = Level.Make((GameMode)packs.Pack, No);
        foreach (var (i, position) in PositionsForHolders(Level.Map.Count).Index())
        {
            var holder = holderPrefab.Instantiate(Node, new(position, 0)).Get<dspHolder>()!;
            holder.manager = this;
            holder.Fill(Level.Map[i]);
            holder.PunchScale(1.08f).Delay(i * 0.06f);
            holders.Add(holder);
        }
        levelText.Text = $" 等级\n {No}";
        tutorialText.Node.IsActive = No == 1;
        LookAhead();
    }

    void LookAhead() => next = No == 1 && Level.Solve() is [var pour, ..] ? pour : null;

    /// <summary>In the first level the guide hand shows which tube to tap next.</summary>
    protected override void OnUpdate()
    {
        if (!IsPlaying || IsTransfer || next is not var (from, to)) return;
        var risen = holders.Find(holder => holder.IsPending);
        ShowGuideHand((!risen ? holders[from] : risen == holders[from] ? holders[to] : risen).Node.FindChild("Belly"));
    }

    IEnumerable<Vector2> PositionsForHolders(int count)
    {
        var above = count > LongestRow ? (count + 1) / 2 : 0;
        if (above > 0) shelf.Show();
        var (height, zoom) = Rows[above > 0 ? 1 : 0];
        (Node.LocalPosition2D, Node.UniformScale) = (new(0, height), zoom);
        var gap = above > 0 ? ShelfGap : MathF.Min(WidestGap, 10 * Screen.Size.X / Screen.Size.Y / zoom / count);
        return [.. Row(above, ShelfHeight), .. Row(count - above, 0)];

        IEnumerable<Vector2> Row(int length, float y) => Enumerable.Range(0, length).Select(i => new Vector2((i - (length - 1) / 2f) * gap, y));
    }

    public void OnClickHolder(dspHolder holder)
    {
        if (IsTransfer || !IsPlaying) return;
        var (pending, to) = (holders.FindIndex(other => other.IsPending), holders.IndexOf(holder));
        if (holder.IsPending) holder.ClearPending();
        else if (pending >= 0 && Level.CanPour(pending, to))
        {
            var amount = Level.Pour(pending, to);
            undoStack.Push((pending, to, amount));
            Transfer(pending, to, amount);
        }
        else
        {
            if (pending >= 0)
            {
                holders[pending].ClearPending();
                holder.MarkWrong();
            }
            if (Level.Map[to] == "") holder.PunchScale(1.05f);
            else holder.StartPending();
        }
    }

    public void OnClickUndo()
    {
        if (IsTransfer || !IsPlaying || !undoStack.TryPop(out var last)) return;
        if (holders.Find(holder => holder.IsPending) is { } pending) pending.ClearPending();
        Level.Move(last.To, last.From, last.Amount);
        Transfer(last.To, last.From, last.Amount);
    }

    void Transfer(int from, int to, int amount)
    {
        IsTransfer = true;
        LookAhead();
        holders[from].TransferLiquid(holders[to], amount, () => Settle(from, to), () =>
        {
            IsTransfer = false;
            if (Level.IsStuck) undoButton.PunchScale(1.2f).Repeat(6);
        });
    }

    void Settle(int from, int to)
    {
        holders[from].Fill(Level.Map[from]);
        holders[to].Fill(Level.Map[to]);
        if (Level.Map[to].Length == Level.Capacity && Level.Map[to].Distinct().Count() == 1)
        {
            Burst.ShowAt(holders[to].Node, Vector3.Transform(new(0, 2, 0), holders[to].Node.LocalToWorld), BurstLook.Stars, width: 5).Order = 2;
            Sound.Play(Sounds.Right);
        }
        if (!Level.IsSorted || !IsPlaying) return;
        Win(levelCompletePanel);
        packs.Levels.SaveWin();
        toastText.Text = Random.Pick(Toasts);
        completeText.Text = $" Level {No}";
    }

    // ---- Level navigation ----

    public void Skip()
    {
        packs.Levels.SaveWin();
        LoadNextLevel();
    }

    public void LoadNextLevel()
    {
        if (No < Level.Count) packs.Levels.Play(No + 1);
        else modeCompletePanel.Open(back: packs.Open);
    }
}

namespace Whale.LinePuzzles.LiquidSort;

/// <summary>Runs a level: the child taps one tube and then another to pour, until each colour has a tube of its own.</summary>
public sealed class dspLevelManager : Game
{
    /// <summary>If there are more tubes than this, the first half of them stands on a shelf.</summary>
    const int MaxRowLength = 6;

    /// <summary>Height of the shelf above the table at a scale of 1.</summary>
    public const float ShelfY = 5.3f;

    /// <summary>Distance between neighbouring tubes when there are two rows.</summary>
    const float ShelfGap = 3;

    /// <summary>Largest distance between neighbouring tubes when there is only one row.</summary>
    const float MaxGap = 3.4f;

    // Vertical position of the table and scale of the tubes, for one row of tubes and for two.
    static readonly (float TableY, float Scale) OneRow = (-3.25f, 1.1f);
    static readonly (float TableY, float Scale) TwoRows = (-4, 0.8f);

    /// <summary>Texts that praise the child. The result page shows one of them.</summary>
    public string[] toasts = ["真棒！", "好厉害！", "分得真清楚！", "太聪明了！"];

    public Template holderPrefab;
    public Node shelf, levelCompletePanel, modeCompletePanel;

    /// <summary>The levels. There is one pack for each <see cref="GameMode"/>, in the same order.</summary>
    public LevelPacks packs;

    public Label levelText, tutorialText, praiseText, completeText;
    public Button undoButton;

    /// <summary>The tubes. <see cref="Level.Map"/> lists their contents in the same order.</summary>
    readonly List<dspHolder> holders = [];

    readonly Stack<(int From, int To, int Amount)> undoStack = [];

    /// <summary>
    /// Next pour that the guide hand shows in the first level. It is cached, because the search is too slow for every frame.
    /// </summary>
    (int From, int To)? nextPour;

    /// <summary>The contents of the tubes. While a tube is pouring, this is already the result.</summary>
    public Level Level { get; private set; } = new([]);

    /// <summary>Whether a tube is pouring. Only one can pour at a time.</summary>
    public bool IsTransfer { get; private set; }

    int LevelNumber => packs.Levels.Current;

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
        var mode = (GameMode)packs.PackIndex;
        Level = packs.Levels.Load(number => dspResourceManager.GetLevel(mode, number));
        AddHolders();
        levelText.Text = $" 等级\n {LevelNumber}";
        tutorialText.Node.IsActive = LevelNumber == 1;
        FindNextPour();
    }

    void AddHolders()
    {
        var tubeCount = Level.Map.Count;
        var hasShelf = tubeCount > MaxRowLength;
        if (hasShelf) shelf.Show();
        var (tableY, scale) = hasShelf ? TwoRows : OneRow;
        Node.LocalPosition2D = new(0, tableY);
        Node.UniformScale = scale;
        foreach (var (i, position) in PositionsForHolders(tubeCount).Index())
        {
            var holder = holderPrefab.Instantiate(Node, new(position, 0)).Get<dspHolder>()!;
            holder.manager = this;
            holder.Fill(Level.Map[i]);
            holder.PunchScale(1.08f).Delay(i * 0.06f);
            holders.Add(holder);
        }
    }

    static IEnumerable<Vector2> PositionsForHolders(int count)
    {
        if (count > MaxRowLength)
        {
            var shelfCount = (count + 1) / 2;
            return [.. Row(shelfCount, ShelfGap, ShelfY), .. Row(count - shelfCount, ShelfGap, 0)];
        }

        // The tubes may stand closer together, so that they fit into a narrow window.
        const float visibleHeight = 10;
        var visibleWidth = visibleHeight * Screen.Size.X / Screen.Size.Y;
        var gap = MathF.Min(MaxGap, visibleWidth / OneRow.Scale / count);
        return Row(count, gap, 0);
    }

    /// <summary>Returns positions in a horizontal row with its middle at x = 0.</summary>
    static IEnumerable<Vector2> Row(int count, float gap, float y) =>
        Enumerable.Range(0, count).Select(i => new Vector2((i - (count - 1) / 2f) * gap, y));

    // ---- Help in the first level ----

    void FindNextPour()
    {
        nextPour = null;
        if (LevelNumber == 1 && Level.Solve() is [var firstPour, ..]) nextPour = firstPour;
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying || IsTransfer || nextPour is not { } pour) return;
        var guidePoint = HolderToTap(pour).Node.FindChild("Guide point")!;
        ShowGuideHand(guidePoint);
    }

    dspHolder HolderToTap((int From, int To) pour)
    {
        var source = holders[pour.From];
        var chosenHolder = holders.Find(holder => holder.IsPending);
        if (!chosenHolder) return source;
        if (chosenHolder == source) return holders[pour.To];
        // The child has chosen a wrong tube. Another tap puts it back.
        return chosenHolder;
    }

    // ---- Pouring ----

    public void OnClickHolder(dspHolder holder)
    {
        if (!IsPlaying || IsTransfer) return;
        if (holder.IsPending)
        {
            // The second tap of a double tap doesn't put the tube back.
            if (!IsTapLate) holder.ClearPending();
            return;
        }

        var clickedIndex = holders.IndexOf(holder);
        if (holders.Find(other => other.IsPending) is { } pending)
        {
            var pendingIndex = holders.IndexOf(pending);
            if (Level.CanPour(pendingIndex, clickedIndex))
            {
                var amount = Level.Pour(pendingIndex, clickedIndex);
                undoStack.Push((pendingIndex, clickedIndex, amount));
                Transfer(pendingIndex, clickedIndex, amount);
                return;
            }
            // The water can't go there. A cross on the tapped tube shows that, but the tube is also chosen now.
            pending.ClearPending();
            holder.MarkWrong();
        }

        var isEmpty = Level.Map[clickedIndex] == "";
        if (isEmpty)
        {
            holder.PunchScale(1.05f);
            return;
        }
        holder.StartPending();
        ExpectLateTaps(UsualReaction);
    }

    public void OnClickUndo()
    {
        if (IsTransfer || !IsPlaying) return;
        if (!undoStack.TryPop(out var pour)) return;
        if (holders.Find(holder => holder.IsPending) is { } pending) pending.ClearPending();
        Level.Move(pour.To, pour.From, pour.Amount);
        Transfer(pour.To, pour.From, pour.Amount);
    }

    /// <summary>Shows a pour that <see cref="Level"/> contains already.</summary>
    void Transfer(int from, int to, int amount)
    {
        IsTransfer = true;
        FindNextPour();
        holders[from].TransferLiquid(holders[to], amount, poured: () => OnPoured(from, to), returned: OnReturned);
    }

    void OnPoured(int from, int to)
    {
        // The animation leaves amounts that aren't exactly whole numbers, and empty layers.
        holders[from].Fill(Level.Map[from]);
        holders[to].Fill(Level.Map[to]);
        var isFull = Level.Map[to].Length == Level.Capacity;
        var hasOneColor = Level.Map[to].Distinct().Count() == 1;
        if (isFull && hasOneColor) CelebrateHolder(holders[to].Node);
        CheckWin();
    }

    void CelebrateHolder(Node holder)
    {
        var middle = Vector3.Transform(new(0, 2, 0), holder.LocalToWorld);
        Burst.ShowAt(holder, middle, BurstLook.Stars, width: 5).Order = 2;
        Sound.Play(Sounds.Right);
    }

    void CheckWin()
    {
        if (!Level.IsSorted || !IsPlaying) return;
        Win(levelCompletePanel);
        packs.Levels.SaveWin();
        praiseText.Text = Random.Pick(toasts);
        completeText.Text = $" Level {LevelNumber}";
    }

    void OnReturned()
    {
        IsTransfer = false;
        if (Level.IsStuck) undoButton.PunchScale(1.2f).Repeat(6);
    }

    // ---- Level navigation ----

    public void Skip()
    {
        packs.Levels.SaveWin(); // unlocks the next level
        LoadNextLevel();
    }

    public void LoadNextLevel()
    {
        if (packs.Levels.IsLast) modeCompletePanel.Open(back: packs.Open);
        else packs.Levels.PlayNext();
    }
}

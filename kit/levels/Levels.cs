namespace Whale.Kit;

/// <summary>
/// The levels of a game, counted from 1. Winning a level unlocks the next one. The game's settings store which levels are won.
/// </summary>
/// <param name="keyOf">Returns the settings key under which the win of a level is stored. Each list of levels needs its own keys.</param>
/// <param name="startsUnlocked">Returns whether a level is unlocked from the beginning. By default, only the first one is.</param>
public sealed class Levels(int count, Func<int, string> keyOf, Game game, Predicate<int>? startsUnlocked) : Component
{
    internal const int Columns = 6;

    /// <summary>If the child hasn't chosen a level after this many seconds, the guide hand shows the next one.</summary>
    const float IdleSeconds = 4;

    /// <summary>The level that is being played.</summary>
    public int Current { get; private set; } = 1;

    /// <summary>The first level that hasn't been won, or the last level if all have.</summary>
    public int Next
    {
        get
        {
            var wonInARow = Enumerable.Range(1, count).TakeWhile(IsWon).Count();
            return Math.Min(count, wonInARow + 1);
        }
    }

    internal int Count => count;

    public bool IsLast => Current == count;

    /// <summary>Whether at least one level has been won.</summary>
    internal bool IsAnyWon => WonCount > 0;

    internal bool AreAllWon => WonCount == count;

    internal int WonCount => Enumerable.Range(1, count).Count(IsWon);

    public bool IsWon(int level) => Settings.GetInt(keyOf(level)) > 0;

    /// <summary>Returns whether the child may open a level. An author may open all of them.</summary>
    public bool IsUnlocked(int level)
    {
        if (level == 1 || Input.HasAuthorKeys || startsUnlocked?.Invoke(level) == true) return true;
        return IsWon(level - 1);
    }

    /// <summary>Opens the list of levels, or starts level 1 if no level has been won yet.</summary>
    public void Open()
    {
        Pages.PageOf(Node).Open();
        if (!IsAnyWon) Play(1);
    }

    /// <summary>Starts a level, even if it is locked.</summary>
    public void Play(int level)
    {
        Current = level;
        game.Level = level;
        game.Play();
    }

    /// <summary>
    /// Loads the current level. If its file is missing or damaged, logs an error and loads the first level instead, so that the child can
    /// go on playing.
    /// </summary>
    /// <param name="load">Loads the level with this number, for example with <see cref="LevelFile.Read"/>.</param>
    /// <exception cref="InvalidDataException">Not even the first level can be read. <see cref="Game.Play"/> catches this.</exception>
    public T Load<T>(Func<int, T> load)
    {
        try
        {
            return load(Current);
        }
        catch (InvalidDataException error) when (Current > 1)
        {
            Log.Error(error.Message);
            return load(1);
        }
    }

    /// <summary>
    /// Records the current level as won. Call this as soon as the level ends, so that the win counts even if the player leaves.
    /// </summary>
    public void SaveWin()
    {
        // Older versions stored up to three stars for a level, and these are kept.
        Settings.SetIfHigher(keyOf(Current), 1);
    }

    /// <summary>Creates a button that starts the next level. After the last level it returns to the list.</summary>
    public Button NextButton() => NextLevel.Button(levels: () => this); // always the same levels, unlike in LevelPacks

    /// <summary>
    /// Starts the next level without a result page, as in <c>Win(levels.PlayNext)</c>. After the last level it returns to the list.
    /// </summary>
    public void PlayNext()
    {
        if (IsLast) game.LeaveRound();
        else Play(Current + 1);
    }

    /// <summary>
    /// Starts the next level without a result page. After the last level it congratulates the player and starts again with the first.
    /// </summary>
    public void PlayNextOrFirst()
    {
        var wasLast = IsLast;
        var nextLevel = wasLast ? 1 : Current + 1;
        Play(nextLevel);
        if (!wasLast) return;
        game.gamePanel.ShowFloatingText("全部过关！");
        Celebrate();
    }

    /// <summary>Deletes the record of all won levels. The buttons change only when the list opens again.</summary>
    internal void EraseProgress()
    {
        for (var level = 1; level <= count; level++) Settings.Delete(keyOf(level));
    }

    protected override void OnEnable() => Run(ScrollToNext());

    /// <summary>
    /// Points the guide hand at the next level. Without it, a child who can't read wouldn't know where to go on if all levels are unlocked.
    /// After the first win, the hand waits until the child has done nothing for some seconds.
    /// </summary>
    protected override void OnUpdate()
    {
        if (AreAllWon) return;
        var nextButton = Node.GetAllInChildren<Button>()[Next - 1];
        nextButton.ShowGuideHand(idleSeconds: IsWon(1) ? IdleSeconds : 0);
    }

    /// <summary>
    /// Scrolls the list until the next level is in the second visible row. Waits for one frame first, because the size of the list isn't
    /// known until then.
    /// </summary>
    IEnumerator<Wait> ScrollToNext()
    {
        if (Node.Get<ScrollList>() is not { } list) yield break;
        yield return Wait.NextFrame;
        var rowCount = (count - 1) / Columns + 1;
        var rowHeight = list.Content.Size.Y / rowCount;
        var nextRow = (Next - 1) / Columns;
        var firstVisibleRow = Math.Max(0, nextRow - 1);
        list.Position = Vector2.Min(list.MaxPosition, new(0, rowHeight * firstVisibleRow));
    }
}

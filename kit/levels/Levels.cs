namespace Whale.Kit;

/// <summary>
/// The levels of a game, counted from 1. Each opens when the one before it is won, unless it is open from the beginning. The settings of
/// the game store which levels are won.
/// </summary>
/// <param name="pack">Prefix of the settings keys, which keeps several lists of one game apart.</param>
public sealed class Levels(int count, string pack, Game game, Predicate<int>? isOpen) : Component
{
    internal const int Columns = 6;

    /// <summary>The level that is played.</summary>
    public int Current { get; private set; } = 1;

    /// <summary>The first level that isn't won yet, or the last level.</summary>
    public int Next => Math.Min(count, 1 + Enumerable.Range(1, count).TakeWhile(IsWon).Count());

    internal bool IsLast => Current == count;

    /// <summary>Whether any level is won.</summary>
    internal bool HasBegun => Enumerable.Range(1, count).Any(IsWon);

    public bool IsWon(int level) => Settings.GetInt(KeyOf(level)) > 0;
    public bool IsOpen(int level) => isOpen?.Invoke(level) == true || level == 1 || IsWon(level - 1);

    /// <summary>
    /// Lets the child choose a level. As long as none is won, the first one starts at once, and going back leads to the list.
    /// </summary>
    public void Open()
    {
        Pages.PageOf(Node).Open();
        if (!HasBegun) Play(1);
    }

    public void Play(int level)
    {
        Current = game.Level = level;
        game.Play();
    }

    /// <summary>Marks the current level as won. Call it as soon as the level ends, so that going back can't undo it.</summary>
    public void Win() => Settings.SetIfHigher(KeyOf(Current), 1);

    /// <summary>Creates a button that leads from a won level to the next one, and from the last one back to the list.</summary>
    public Button NextButton() => NextLevel.Button(() => this);

    /// <summary>
    /// Starts the next level without a page in between, as in <c>Win(levels.PlayNext)</c>. After the last one it returns to the list.
    /// </summary>
    public void PlayNext()
    {
        if (IsLast) game.Leave();
        else Play(Current + 1);
    }

    /// <summary>
    /// Starts the next level without a page in between. After the last one it praises the player and starts again with the first.
    /// </summary>
    public void PlayInTurn()
    {
        var wasLast = IsLast;
        Play(Current % count + 1);
        if (!wasLast) return;
        game.gamePanel.Say("全部过关！");
        Celebrate();
    }

    protected override void OnEnable() => Run(ShowNext());

    /// <summary>
    /// Lets a hand point to the first level until it is won. If all levels are open, the child wouldn't know where to begin.
    /// </summary>
    protected override void OnUpdate()
    {
        if (!IsWon(1)) Node.GetInChildren<Button>()!.PointOut();
    }

    /// <summary>Scrolls the next level into the second row. The list knows its length only after one frame.</summary>
    IEnumerator<Wait> ShowNext()
    {
        if (Node.Get<ScrollList>() is not { } list) yield break;
        yield return Wait.NextFrame;
        var rowHeight = list.Content.Size.Y / ((count - 1) / Columns + 1);
        list.Position = Vector2.Min(list.End, new(0, rowHeight * Math.Max(0, (Next - 1) / Columns - 1)));
    }

    string KeyOf(int level) => $"{pack}Level{level}";
}

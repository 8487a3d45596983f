namespace Whale.Kit;

/// <summary>
/// The levels of a game, counted from 1. Each opens when the one before it is won, if it isn't open anyway. Which are won is kept in
/// the settings of the game.
/// </summary>
/// <param name="pack">Tells several lists of one game apart.</param>
public sealed class Levels(int count, string pack, Game game, Predicate<int>? isOpen) : Component
{
    internal const int Columns = 6;

    /// <summary>The one that is played.</summary>
    public int Current { get; private set; } = 1;

    /// <summary>The first one that isn't won yet, or the last one.</summary>
    public int Next => Math.Min(count, 1 + Enumerable.Range(1, count).TakeWhile(IsWon).Count());

    internal bool IsLast => Current == count;

    /// <summary>Whether any of them is won.</summary>
    internal bool HasBegun => Enumerable.Range(1, count).Any(IsWon);

    public bool IsWon(int level) => Settings.GetInt(KeyOf(level)) > 0;
    public bool IsOpen(int level) => isOpen?.Invoke(level) == true || level == 1 || IsWon(level - 1);

    /// <summary>Lets the child choose a level. As long as none is won, the first begins at once, and the list lies on the way back.</summary>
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

    /// <summary>The level that is played is won. Say it at its end, so that no step back can take it away.</summary>
    public void Win() => Settings.SetIfHigher(KeyOf(Current), 1);

    /// <summary>Leads from a won level to the next one, and from the last one back to the list.</summary>
    public Button NextButton() => NextLevel.Button(() => this);

    /// <summary>Goes on without a page between, as in <c>Win(levels.PlayNext)</c>.</summary>
    public void PlayNext()
    {
        if (IsLast) game.Leave();
        else Play(Current + 1);
    }

    /// <summary>Does the same, but after the last level comes the first again, and a word that all are won.</summary>
    public void PlayInTurn()
    {
        var wasLast = IsLast;
        Play(Current % count + 1);
        if (!wasLast) return;
        game.gamePanel.Say("全部过关！");
        Celebrate();
    }

    protected override void OnEnable() => Run(ShowNext());

    /// <summary>Where all levels are open, a hand shows with which to begin.</summary>
    protected override void OnUpdate()
    {
        if (!IsWon(1)) Node.GetInChildren<Button>()!.PointOut();
    }

    /// <summary>Scrolls until the next level is in the second row, once the list knows how long it is.</summary>
    IEnumerator<Wait> ShowNext()
    {
        if (Node.Get<ScrollList>() is not { } list) yield break;
        yield return Wait.NextFrame;
        var rowHeight = list.Content.Size.Y / ((count - 1) / Columns + 1);
        list.Position = Vector2.Min(list.End, new(0, rowHeight * Math.Max(0, (Next - 1) / Columns - 1)));
    }

    string KeyOf(int level) => $"{pack}Level{level}";
}

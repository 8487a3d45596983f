namespace Whale.Kit;

/// <summary>
/// Several lists of levels, such as one for each kind of a puzzle. The child chooses a list first, and then a level. All their
/// <see cref="Pages"/> belong to the pages of the game.
/// </summary>
public sealed class LevelPacks : Component
{
    static readonly Color[] Colors = [Theme.Coral, Theme.Amber, Theme.Purple, Theme.Blue, Theme.Green, Theme.Teal];

    readonly IReadOnlyList<string> names;
    readonly int count;
    readonly Button[] buttons;
    readonly Node[] pages;
    readonly Levels[] packs;
    Action? leave;

    /// <param name="start">Begins a level: the pack counts from 0, the level from 1.</param>
    public LevelPacks(string title, IReadOnlyList<string> names, int count, Action<int, int> start)
    {
        (this.names, this.count) = (names, count);
        packs = [.. names.Select((_, pack) => Levels(count, level => start(pack, level), $"Pack{pack + 1}"))];
        pages = [.. names.Zip(packs, (name, levels) => Panel(name, levels))];
        buttons = [.. names.Select((name, pack) => Button(name, Colors[pack % Colors.Length], () => Open(pack)).Sized(460, 200))];
        Panel(title, Grid(names.Count > 4 ? 3 : 2, buttons)).Add(this);
    }

    public IEnumerable<Node> Pages => [Node, .. pages];

    /// <summary>Lets the child choose a list.</summary>
    /// <param name="back">What the back key does there.</param>
    public void Open(Action back)
    {
        leave = back;
        foreach (var ((button, name), levels) in buttons.Zip(names).Zip(packs))
            button.SetText($"{name}\n{Enumerable.Range(1, count).Count(levels.IsWon)} / {count}");
        Node.Open(back);
    }

    /// <summary>Shows the levels of one list, as when the child comes back from one of them.</summary>
    public void Open(int pack) => pages[pack].Open(back: () => Open(leave!));

    public void Win(int pack, int level, int stars = Kit.Levels.MostStars) => packs[pack].Win(level, stars);
    public bool IsWon(int pack, int level) => packs[pack].IsWon(level);
}

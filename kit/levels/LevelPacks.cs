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

    /// <param name="isOpen">Tells which levels of each list are open from the beginning.</param>
    public LevelPacks(string title, IReadOnlyList<string> names, int count, Game game, Predicate<int>? isOpen = null)
    {
        (this.names, this.count) = (names, count);
        packs = [.. names.Select((_, pack) => Levels(count, game, $"Pack{pack + 1}", isOpen))];
        pages = [.. names.Zip(packs, (name, levels) => Panel(name, levels))];
        buttons = [.. names.Select((name, pack) => Button(name, Colors[pack % Colors.Length], () => Open(pack)).Sized(460, 200))];
        Panel(title, Grid(names.Count is 3 or > 4 ? 3 : 2, buttons)).Add(this);
    }

    public IEnumerable<Node> Pages => [Node, .. pages];

    /// <summary>The list from which the child has chosen, counted from 0.</summary>
    public int Pack { get; private set; }

    /// <summary>The levels of that list.</summary>
    public Levels Levels => packs[Pack];

    /// <summary>Lets the child choose a list.</summary>
    public void Open() => Node.Open();

    public void Play(int pack, int level)
    {
        Pack = pack;
        Levels.Play(level);
    }

    /// <summary>See <see cref="Levels.NextButton"/>.</summary>
    public Button NextButton() => NextLevel.Button(() => Levels);

    public bool IsWon(int pack, int level) => packs[pack].IsWon(level);

    void Open(int pack)
    {
        Pack = pack;
        pages[pack].Open();
    }

    protected override void OnEnable()
    {
        foreach (var ((button, name), levels) in buttons.Zip(names).Zip(packs))
            button.SetText($"{name}\n{Enumerable.Range(1, count).Count(levels.IsWon)} / {count}");
    }
}

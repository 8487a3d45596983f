namespace Whale.Kit;

/// <summary>
/// A grid of buttons with which the child chooses one of several lists of levels (packs), for example one for each kind of puzzle. Add the
/// <see cref="LevelPages"/> to the pages of the game.
/// </summary>
public sealed class LevelPacks : Component
{
    static readonly Color[] Colors = [Theme.Coral, Theme.Amber, Theme.Purple, Theme.Blue, Theme.Green, Theme.Teal];

    readonly string progressFormat;

    /// <summary>A progress bar for each pack, on the button of the pack.</summary>
    readonly Bar[] bars;
    readonly Levels[] packs;

    /// <param name="names">Names of the packs.</param>
    /// <param name="counts">Number of levels in each pack.</param>
    /// <param name="isUnlocked">Returns whether a level is unlocked from the beginning. The same rule applies to every pack.</param>
    /// <param name="look">
    /// Creates the picture next to the name of a pack, from the pack's index. By default, it is a board that gets larger from pack to pack.
    /// </param>
    /// <param name="descriptions">A short text for each pack, below its name. By default, there is none.</param>
    /// <param name="progressFormat">
    /// Text on the progress bars. {0} is the number of won levels, {1} the number of all levels, and {2} the percentage of won levels.
    /// </param>
    public LevelPacks(
        IReadOnlyList<string> names,
        IReadOnlyList<int> counts,
        Game game,
        Predicate<int>? isUnlocked = null,
        Func<int, Drawable>? look = null,
        IReadOnlyList<string>? descriptions = null,
        string progressFormat = "{0}/{1}")
    {
        this.progressFormat = progressFormat;
        packs = [.. counts.Select(CreateLevels)];
        LevelPages = [.. names.Zip(packs, (name, levels) => Panel(name, levels))];
        look ??= pack => Picture(DrawBoard(cellsPerSide: pack + 2), 120);
        bars = [.. names.Select(_ => ProgressBar())];
        var buttons = names.Select((name, pack) => PackButton(name, descriptions?[pack], pack, look(pack)));
        var columns = names.Count == 3 ? 3 : 2; // Four packs form a square.
        Grid(columns, [.. buttons]).Add(this); // From here on, the grid is the component's Node.

        Levels CreateLevels(int count, int pack) =>
            Widgets.Levels(count, game, keyOf: level => $"Pack{pack + 1}Level{level}", isUnlocked);
    }

    /// <summary>A page for each pack, with the levels of the pack.</summary>
    public IReadOnlyList<Node> LevelPages { get; }

    /// <summary>Index of the chosen pack.</summary>
    public int PackIndex { get; private set; }

    /// <summary>The levels of the chosen pack.</summary>
    public Levels Levels => packs[PackIndex];

    /// <summary>Number of levels in all packs together.</summary>
    public int LevelCount => packs.Sum(levels => levels.Count);

    /// <summary>Number of won levels in all packs together.</summary>
    public int WonCount => packs.Sum(levels => levels.WonCount);

    /// <summary>
    /// Shows the packs to choose from. If no level has been won yet, the first level of the first pack starts immediately.
    /// </summary>
    public void Open()
    {
        Pages.PageOf(Node).Open(); // the page with all packs
        var isNewGame = !packs.Any(levels => levels.IsAnyWon);
        if (isNewGame) OpenLevels(pack: 0);
    }

    /// <summary>Starts a level of a pack, even if the level is locked.</summary>
    public void Play(int pack, int level)
    {
        PackIndex = pack;
        Levels.Play(level);
    }

    /// <summary>
    /// Creates a button that starts the next level of the chosen pack. After the last level, the button returns to the list of levels.
    /// </summary>
    public Button NextButton() => NextLevel.Button(() => Levels);

    public bool IsWon(int pack, int level) => packs[pack].IsWon(level);

    /// <summary>Creates a progress bar with a text on it.</summary>
    static Bar ProgressBar()
    {
        var bar = Bar(Theme.Yellow, 190);
        bar.AddElement(Note("")).Tint = Theme.Ink;
        return bar;
    }

    Button PackButton(string name, string? description, int pack, Drawable look)
    {
        var color = Colors[pack % Colors.Length];
        var button = Button(name, color, () => OpenLevels(pack)).Sized(480, 250);
        var nameLabel = button.Node.GetInChildren<Label>()!;
        if (look is Picture { Art.IsIcon: true }) look.Tint = Theme.TextOn(color);
        button.AddElement(look);

        // Moves the button's name into a column with the description and the progress.
        var column = button.AddElement(Column(nameLabel));
        column.Get<Layout>()!.Gap = new(8);
        if (description != null) column.AddElement(Note(description)).Tint = Theme.TextOn(color);
        column.AddElement(bars[pack]);
        return button;
    }

    static Art DrawBoard(int cellsPerSide)
    {
        var cells =
            from x in Enumerable.Range(0, cellsPerSide)
            from y in Enumerable.Range(0, cellsPerSide)
            select $"""<rect x="{x * 20 + 1}" y="{y * 20 + 1}" width="18" height="18" rx="4" fill="#FFF"/>""";
        var edge = 50 - cellsPerSide * 10; // centres the board
        return Art.Svg(100, 100, $"""<g transform="translate({edge} {edge})">{string.Concat(cells)}</g>""", isIcon: true);
    }

    /// <summary>Opens the list of a pack's levels. If none of them has been won yet, the first one starts immediately.</summary>
    void OpenLevels(int pack)
    {
        PackIndex = pack;
        Levels.Open();
    }

    protected override void OnEnable()
    {
        foreach (var (bar, levels) in bars.Zip(packs))
        {
            bar.Fraction = (float)levels.WonCount / levels.Count;
            var percentage = MathF.Round(levels.WonCount * 100f / levels.Count);
            bar.SetText(string.Format(progressFormat, levels.WonCount, levels.Count, percentage));
        }
    }
}

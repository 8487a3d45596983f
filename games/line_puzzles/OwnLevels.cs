namespace Whale.LinePuzzles;

/// <summary>
/// The page with the levels that the child has drawn. Add its <see cref="Component.Node"/> to the pages of the game.
/// </summary>
public sealed class OwnLevels : Component
{
    readonly Game game;
    readonly Art look;
    readonly Predicate<string> isPlayable;
    readonly Node tiles;

    /// <summary>A tile for each level.</summary>
    Button[] levelTiles = [];

    /// <param name="look">The picture on the tile of each level.</param>
    /// <param name="isPlayable">Returns whether a text is a level that can be played.</param>
    /// <param name="draw">Called when the child wants to draw a new level.</param>
    public OwnLevels(Game game, Art look, Predicate<string> isPlayable, Action draw)
    {
        this.game = game;
        this.look = look;
        this.isPlayable = isPlayable;
        tiles = Grid(5, PictureButton(Art.Emoji("crayon"), "画一关", click: draw));
        Panel("我画的", List(1640, 620, tiles)).Add(this); // From here on, this page is the component's Node.
    }

    public LevelStore Store => new(Settings, isPlayable); // The settings change when another child signs in.

    /// <summary>Number of the level that the child is playing, starting at 1. 0 for a built-in level.</summary>
    public int Current { get; private set; }

    /// <summary>Whether the child is playing one of these levels, not a built-in one.</summary>
    public bool IsCurrentLevelOwn => Current > 0;

    /// <summary>The text of the level that the child is playing.</summary>
    public string CurrentText => Store.Levels[Current - 1];

    protected override void OnEnable()
    {
        Current = 0; // The child has left the level.
        foreach (var tile in levelTiles) tile.Node.Destroy();
        // The newest level comes first, so that the child finds it without scrolling.
        var numbers = Enumerable.Range(1, Store.Levels.Count).Reverse();
        levelTiles = [.. numbers.Select(LevelTile)];
        foreach (var tile in levelTiles) tiles.AddElement(tile);
    }

    Button LevelTile(int number) => PictureButton(look, $"{number}", click: () => Play(number));

    void Play(int number)
    {
        Current = number;
        game.Play();
    }
}

namespace Whale.LinePuzzles.PathConnect;

/// <summary>
/// Lets the child draw a new level or edit an existing one. The child can save the level when its cables cover all cells. Until
/// then, each change is saved as a draft.
/// </summary>
public sealed class jgdLevelEditorUIManager : Component
{
    /// <summary>Number of cells on each side of the smallest grid. Each further grid has one more.</summary>
    public const int MinGrid = 4;

    /// <summary>Number of grids to choose from.</summary>
    public const int GridCount = 5;

    /// <summary>Number of cells on each side of the grid for a new level.</summary>
    const int DefaultGrid = 5;

    /// <summary>Seconds between saving a level and closing the editor. Closing it earlier would cut off the success sound.</summary>
    const float PraiseSeconds = 1.3f;

    /// <summary>Seconds without input until the guide hand helps a child who can't read.</summary>
    const float GuideDelay = 2;

    public jgdLevelEditorBoard board;

    /// <summary>Buttons that choose the size of the grid, from the smallest to the largest.</summary>
    public Button[] gridButtons = [];

    public Button saveButton;

    LevelStore Store => new(Settings, Level.IsPlayable);

    protected override void OnStart()
    {
        for (var i = 0; i < gridButtons.Length; i++)
        {
            var size = MinGrid + i;
            gridButtons[i].OnClick(() => SetUp(EmptyLevel(size)));
        }
        saveButton.OnClick(SaveLevel);
        board.Changed.Add(SaveDraft);

        // Both are null for a new level without a draft.
        var draft = Level.Parse(Store.Draft);
        var editedLevel = Level.Parse(Store.EditedLevel);
        SetUp(draft ?? editedLevel ?? EmptyLevel(DefaultGrid));
    }

    void SaveDraft()
    {
        var hasCables = board.Level.paths.Count > 0;
        Store.Draft = hasCables ? $"{board.Level}" : "";
    }

    static Level EmptyLevel(int grid) => new(grid, paths: []);

    protected override void OnUpdate()
    {
        var level = board.Level;
        if (level.IsGridCovered) saveButton.ShowGuideHand(idleSeconds: GuideDelay);
        else if (level.paths.Count == 0) board.ShowHowToDraw(idleSeconds: GuideDelay);
    }

    protected override bool OnBack()
    {
        Close();
        return true;
    }

    void Close()
    {
        Settings.Set(jgdLevelManager.ComesFromEditorKey, 1);
        World.Load(PathConnectScene.Name);
    }

    /// <summary>Replaces the drawing with a level.</summary>
    public void SetUp(Level level)
    {
        board.SetUp(level);
        // A stored level can have a size without a button. The button is then null, and HighlightAmong highlights none.
        var gridButton = gridButtons.ElementAtOrDefault(level.grid - MinGrid);
        gridButton.HighlightAmong(gridButtons);
    }

    /// <summary>Saves the level and closes the editor. If some cells are still free, only highlights them.</summary>
    void SaveLevel()
    {
        if (!board.Level.IsGridCovered)
        {
            board.ShowFreeCells();
            return;
        }

        Store.Save($"{board.Level}");
        Sound.Play(Sounds.Win);
        Celebrate();
        Popup("画好了！"); // opens at once
        After(PraiseSeconds, Close);
    }
}

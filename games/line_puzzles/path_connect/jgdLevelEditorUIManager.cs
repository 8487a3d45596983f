namespace Whale.LinePuzzles.PathConnect;

/// <summary>Lets the child draw a new level or edit an existing one. The level can be saved when its cables cover all cells.</summary>
public sealed class jgdLevelEditorUIManager : Component, IUnsavedProgress
{
    public const int MinGrid = 4;

    /// <summary>Seconds between saving a level and closing the editor. Closing it earlier would cut off the success sound.</summary>
    const float PraiseSeconds = 1.3f;

    public jgdLevelEditorBoard board;
    public Button[] gridButtons = [];
    public Button saveButton;

    /// <summary>The level as it was before the child changed it, converted to a string.</summary>
    string unchanged = "";

    public bool HasUnsavedProgress => $"{board.Level}" != unchanged;

    protected override void OnStart()
    {
        for (var i = 0; i < gridButtons.Length; i++)
        {
            var size = MinGrid + i;
            gridButtons[i].OnClick(() => SetUpGrid(size));
        }
        saveButton.OnClick(SaveLevel);
        SetUpGrid(MinGrid + 1);
        if (LevelStore.Chosen(Settings) is not { } level) return;
        board.SetUp(level);
        Begin(level.grid);
    }

    protected override void OnUpdate() => saveButton.IsInteractable = board.CoversAllCells;

    protected override bool OnBack()
    {
        World.Load(PathConnectScene.Name);
        return true;
    }

    void SetUpGrid(int size)
    {
        board.SetUp(size);
        Begin(size);
    }

    void Begin(int size)
    {
        unchanged = $"{board.Level}";
        gridButtons.ElementAtOrDefault(size - MinGrid).ChooseInsteadOf(gridButtons);
    }

    void SaveLevel()
    {
        LevelStore.Save(Settings, board.Level);
        Sound.Play(Sounds.Win);
        Celebrate();
        Popup("画好了！");
        After(PraiseSeconds, () => World.Load(PathConnectScene.Name));
    }
}

namespace Whale.LinePuzzles.PathConnect;

/// <summary>
/// Lets an author open a level of a <see cref="LevelGroup"/> in the editor, save the drawing as such a level, and begin with a grid of any
/// size. Children don't see this popup.
/// </summary>
public sealed class LevelGroupPopup : Component
{
    /// <summary>Number of cells on each side of the smallest grid.</summary>
    const int MinGrid = 2;

    /// <summary>Number of cells on each side of the largest grid. On a larger one, two pairs of lamps could look the same.</summary>
    const int MaxGrid = 9;

    const float InputWidth = 330;

    readonly jgdLevelEditorUIManager editor;

    /// <summary>A button for each of the <see cref="LevelGroup.All">groups</see>.</summary>
    readonly Button[] groupButtons;

    readonly Button loadButton, saveButton, gridButton;

    int groupIndex;

    public LevelGroupPopup(jgdLevelEditorUIManager editor)
    {
        this.editor = editor;
        groupButtons = [.. LevelGroup.All.Select(GroupButton)];
        LevelInput = TextInput("第几关", InputWidth);
        loadButton = Button("打开", Theme.Teal, LoadLevel);
        saveButton = Button("保存", Theme.Green, SaveLevel);
        GridInput = TextInput("几 × 几", InputWidth);
        gridButton = Button("新格子", Theme.Amber, SetUpGrid);
        var popup = Popup("选关",
            Row([.. groupButtons]),
            Row(LevelInput, loadButton, saveButton),
            Row(GridInput, gridButton));
        popup.Add(this); // From here on, the popup is the component's Node.

        Button GroupButton(LevelGroup group, int index) => Button(group.name, Theme.Blue, () => groupIndex = index);
    }

    /// <summary>The number of the level to open or to save.</summary>
    public TextInput LevelInput { get; }

    /// <summary>The number of cells on each side of a new grid.</summary>
    public TextInput GridInput { get; }

    LevelGroup Group => LevelGroup.All[groupIndex];
    int LevelNumber => NumberIn(LevelInput);
    int GridSize => NumberIn(GridInput);

    /// <summary>Returns 0 if the text isn't a number.</summary>
    static int NumberIn(TextInput input) => int.TryParse(input.Text, out var number) ? number : 0;

    protected override void OnUpdate()
    {
        groupButtons[groupIndex].HighlightAmong(groupButtons);
        var levelCount = Group.CountLevels(World);
        loadButton.IsInteractable = LevelNumber >= 1 && LevelNumber <= levelCount;
        // No number may be missing, so a new level gets the next one.
        var isNextLevel = LevelNumber == levelCount + 1;
        saveButton.IsInteractable = (loadButton.IsInteractable || isNextLevel) && editor.board.Level.IsGridCovered;
        gridButton.IsInteractable = GridSize is >= MinGrid and <= MaxGrid;
    }

    void LoadLevel()
    {
        editor.SetUp(Group.Level(LevelNumber, World));
        Node.Hide();
    }

    void SaveLevel()
    {
        Group.Save(editor.board.Level, LevelNumber, World);
        Node.Hide();
        Sound.Play(Sounds.Win);
        Celebrate();
    }

    void SetUpGrid()
    {
        editor.SetUp(new(GridSize, paths: []));
        Node.Hide();
    }

    protected override bool OnBack()
    {
        Node.Hide();
        return true;
    }
}

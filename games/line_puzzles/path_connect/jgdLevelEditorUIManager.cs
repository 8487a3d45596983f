namespace Whale.LinePuzzles.PathConnect;

/// <summary>Lays out an empty grid, and keeps the level when it is whole.</summary>
public sealed class jgdLevelEditorUIManager : Component
{
    public const int SmallestGrid = 4;

    public jgdLevelEditorBoard board;
    public Button[] gridButtons = [];
    public Button saveButton;

    protected override void OnStart()
    {
        for (var i = 0; i < gridButtons.Length; i++)
        {
            var size = SmallestGrid + i;
            gridButtons[i].OnClick(() => SetUpGrid(size));
        }
        saveButton.OnClick(SaveLevel);
        SetUpGrid(SmallestGrid + 1);
    }

    protected override void OnUpdate() => saveButton.IsInteractable = board.IsWhole;

    protected override bool OnBack()
    {
        World.Load(PathConnectScene.Name);
        return true;
    }

    void SetUpGrid(int size)
    {
        board.SetUp(size);
        gridButtons[size - SmallestGrid].ChooseInsteadOf(gridButtons);
    }

    void SaveLevel()
    {
        LevelStore.Add(Settings, board.Level);
        Sound.Play(Sounds.Win);
        World.Load(PathConnectScene.Name);
    }
}

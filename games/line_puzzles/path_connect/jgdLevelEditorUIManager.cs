namespace Whale.LinePuzzles.PathConnect;

/// <summary>Lays out an empty grid or a level to change, and keeps it when it is whole.</summary>
public sealed class jgdLevelEditorUIManager : Component
{
    public const int SmallestGrid = 4;

    public jgdLevelEditorBoard board;
    public Button[] gridButtons = [];
    public Button saveButton;
    public Label hintText;

    protected override void OnStart()
    {
        for (var i = 0; i < gridButtons.Length; i++)
        {
            var size = SmallestGrid + i;
            gridButtons[i].OnClick(() => SetUpGrid(size));
        }
        saveButton.OnClick(SaveLevel);
        board.ColorsMissed.Add(() =>
        {
            hintText.Text = "颜色用完了，把线画长一点！";
            hintText.Pop(1.1f);
            Sound.Play(Sounds.Wrong);
        });
        SetUpGrid(SmallestGrid + 1);
        if (LevelStore.Chosen(Settings) is not { } level) return;
        board.SetUp(level);
        Mark(level.grid);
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
        Mark(size);
    }

    void Mark(int size) => gridButtons.ElementAtOrDefault(size - SmallestGrid).ChooseInsteadOf(gridButtons);

    void SaveLevel()
    {
        LevelStore.Save(Settings, board.Level);
        Sound.Play(Sounds.Win);
        World.Load(PathConnectScene.Name);
    }
}

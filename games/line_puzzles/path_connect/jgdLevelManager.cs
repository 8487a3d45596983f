namespace Whale.LinePuzzles.PathConnect;

/// <summary>Lets the child play the built-in levels, and levels that the child has drawn. Saves which built-in levels are solved.</summary>
public sealed class jgdLevelManager : Game
{
    public LevelPacks groups;
    public jgdGameBoard board;
    public Node ownLevelsPanel, levelCompletePanel, groupCompletePanel;

    /// <summary>List with a tile for each level that the child has drawn.</summary>
    public ScrollList ownLevels;

    public Button undoButton, editButton, nextLevelButton;
    public Label levelText, completeText;

    /// <summary>1-based index of the current level among the levels that the child has drawn, or 0 for a built-in level.</summary>
    int ownLevel;

    int No => ownLevel > 0 ? ownLevel : groups.Levels.Current;

    protected override void OnCreate()
    {
        board.Completed.Add(CompleteLevel);
        var tiles = ownLevels.AddElement(Grid(6, Tile(Art.Emoji("artist-palette"), "画一关", click: () => Edit(0))));
        for (var no = 1; no <= LevelStore.Load(Settings).Length; no++)
        {
            var level = no;
            tiles.AddElement(Tile(Art.Emoji("light-bulb"), $"{no}", click: () => PlayOwn(level)));
        }
    }

    protected override void OnUpdate() => undoButton.IsInteractable = board.HasUndo;

    // ---- Choosing a level ----

    public void ShowGroups()
    {
        ownLevel = 0;
        groups.Open();
    }

    void PlayOwn(int no)
    {
        ownLevel = no;
        Play();
    }

    public void EditOwn() => Edit(ownLevel);

    void Edit(int no)
    {
        LevelStore.Choose(Settings, no);
        World.Load(PathConnectScene.EditorName);
    }

    // ---- Playing a level ----

    protected override void ResetRound() => board.Clear();

    protected override void Begin()
    {
        levelText.Text = $"Level {No}";
        completeText.Text = $"第 {No} 关";
        editButton.Node.IsActive = ownLevel > 0;
        nextLevelButton.Node.IsActive = ownLevel == 0;
        board.SetUp(ownLevel > 0 ? LevelStore.Load(Settings)[ownLevel - 1] : LevelGroup.All[groups.Pack].Level(No));
    }

    void CompleteLevel()
    {
        if (!IsPlaying) return;
        Win(levelCompletePanel);
        if (ownLevel == 0) groups.Levels.SaveWin();
    }

    public void LoadNextLevel()
    {
        if (No < LevelGroup.Levels) groups.Levels.Play(No + 1);
        else groupCompletePanel.Open(back: groups.Open);
    }
}

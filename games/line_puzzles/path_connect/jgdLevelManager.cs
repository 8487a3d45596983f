namespace Whale.LinePuzzles.PathConnect;

/// <summary>Lets the child play the built-in levels, and levels that the child has drawn. Saves which built-in levels are solved.</summary>
public sealed class jgdLevelManager : Game
{
    /// <summary>Setting that exists while the child returns from the editor. The page with the drawn levels then opens.</summary>
    public const string ComesFromEditorKey = "ComesFromEditor";

    /// <summary>The levels of the town. Each pack is a <see cref="LevelGroup"/>.</summary>
    public LevelPacks groups;

    public OwnLevels ownLevels;
    public jgdGameBoard board;
    public Node levelCompletePanel, groupCompletePanel;
    public Button undoButton, editButton, nextLevelButton;
    public Label levelText, completeText;

    Level level = null!;

    int LevelNumber => ownLevels.IsCurrentLevelOwn ? ownLevels.Current : groups.Levels.Current;

    protected override void OnCreate() => board.Completed.Add(CompleteLevel);

    protected override void OnSceneLoaded(string scene)
    {
        if (!Settings.Has(ComesFromEditorKey)) return;
        Settings.Delete(ComesFromEditorKey);
        ownLevels.Node.Open();
    }

    protected override void OnUpdate() => undoButton.IsInteractable = board.HasUndo;

    // ---- Drawing a level ----

    public void DrawNew() => Edit(number: 0);

    /// <summary>Opens the editor with the current level. If it is a built-in one, the child edits a copy.</summary>
    public void EditCurrent()
    {
        if (ownLevels.IsCurrentLevelOwn)
        {
            Edit(ownLevels.Current);
            return;
        }

        var numberOfCopy = ownLevels.Store.Add($"{level}");
        Edit(numberOfCopy);
    }

    /// <summary>Opens the editor with a level that the child has drawn, or with a new one if the number is 0.</summary>
    void Edit(int number)
    {
        ownLevels.Store.EditedNumber = number;
        World.Load(PathConnectScene.EditorName);
    }

    // ---- Playing a level ----

    protected override void ResetRound() => board.Clear();

    protected override void Begin()
    {
        levelText.Text = $"Level {LevelNumber}";
        completeText.Text = $"第 {LevelNumber} 关";
        editButton.Node.IsActive = ownLevels.IsCurrentLevelOwn;
        nextLevelButton.Node.IsActive = !ownLevels.IsCurrentLevelOwn;
        level = ownLevels.IsCurrentLevelOwn ? Level.Parse(ownLevels.CurrentText)! : LoadBuiltInLevel();
        board.SetUp(level);
    }

    Level LoadBuiltInLevel()
    {
        var group = LevelGroup.All[groups.PackIndex];
        return groups.Levels.Load(number => group.Level(number, World));
    }

    void CompleteLevel()
    {
        if (!IsPlaying) return;
        Win(levelCompletePanel);
        if (!ownLevels.IsCurrentLevelOwn) groups.Levels.SaveWin();
    }

    public void LoadNextLevel()
    {
        if (groups.Levels.IsLast) groupCompletePanel.Open(back: groups.Open);
        else groups.Levels.PlayNext();
    }
}

namespace Whale.LinePuzzles.PathConnect;

/// <summary>Lets the child play the built-in levels, and levels that the child has drawn. Saves which built-in levels are solved.</summary>
public sealed class jgdLevelManager : Game
{
    /// <summary>The built-in levels. Each pack is a <see cref="LevelGroup"/>.</summary>
    public LevelPacks groups;

    public jgdGameBoard board;
    public Node ownLevelsPanel, levelCompletePanel, groupCompletePanel;

    /// <summary>List with a tile for each level that the child has drawn.</summary>
    public ScrollList ownLevels;

    public Button undoButton, editButton, nextLevelButton;
    public Label levelText, completeText;

    /// <summary>Number of the current level among the levels that the child has drawn, starting at 1. 0 for a built-in level.</summary>
    int ownLevelNumber;

    bool IsOwnLevel => ownLevelNumber > 0;
    int LevelNumber => IsOwnLevel ? ownLevelNumber : groups.Levels.Current;

    protected override void OnCreate()
    {
        board.Completed.Add(CompleteLevel);
        var newLevelTile = PictureButton(Art.Emoji("artist-palette"), "画一关", click: () => Edit(number: 0));
        var tiles = ownLevels.AddElement(Grid(5, newLevelTile));
        var ownLevelCount = LevelStore.Load(Settings).Length;
        for (var i = 1; i <= ownLevelCount; i++)
        {
            var number = i;
            tiles.AddElement(PictureButton(Art.Emoji("light-bulb"), $"{number}", click: () => PlayOwn(number)));
        }
    }

    protected override void OnUpdate() => undoButton.IsInteractable = board.HasUndo;

    // ---- Choosing a level ----

    public void ShowGroups()
    {
        ownLevelNumber = 0;
        groups.Open();
    }

    void PlayOwn(int number)
    {
        ownLevelNumber = number;
        Play();
    }

    public void EditOwn() => Edit(ownLevelNumber);

    /// <summary>Opens the editor with a level that the child has drawn, or with a new one if the number is 0.</summary>
    void Edit(int number)
    {
        LevelStore.SetEditedLevel(Settings, number);
        World.Load(PathConnectScene.EditorName);
    }

    // ---- Playing a level ----

    protected override void ResetRound() => board.Clear();

    protected override void Begin()
    {
        levelText.Text = $"Level {LevelNumber}";
        completeText.Text = $"第 {LevelNumber} 关";
        editButton.Node.IsActive = IsOwnLevel;
        nextLevelButton.Node.IsActive = !IsOwnLevel;
        board.SetUp(IsOwnLevel ? LoadOwnLevel() : CreateBuiltInLevel());
    }

    Level LoadOwnLevel() => LevelStore.Load(Settings)[ownLevelNumber - 1];

    Level CreateBuiltInLevel()
    {
        var group = LevelGroup.All[groups.PackIndex];
        return group.Level(groups.Levels.Current);
    }

    void CompleteLevel()
    {
        if (!IsPlaying) return;
        Win(levelCompletePanel);
        if (!IsOwnLevel) groups.Levels.SaveWin();
    }

    public void LoadNextLevel()
    {
        if (LevelNumber < LevelGroup.LevelsPerGroup) groups.Levels.Play(LevelNumber + 1);
        else groupCompletePanel.Open(back: groups.Open);
    }
}

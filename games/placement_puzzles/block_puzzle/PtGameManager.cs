namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>Starts levels, keeps how far the child has come in each, and notices when a puzzle is solved.</summary>
public sealed class PtGameManager : Component
{
    const float VictoryDelay = 1.4f;

    public PtGameArea gameArea;
    public Node mainScreen, gameScreen, victoryPanel;
    public Button startButton, hintButton, resetButton, nextLevelButton, backToMenuButton;
    public Label headerText;
    public LevelPacks packs;

    int pack;
    int level;
    PtLevelData activeLevelData = null!;
    PtLevelSaveData activeLevelSaveData = null!;

    string StateKey => $"{PtPackInfo.All[pack].packId}_{level}";

    protected override void OnStart()
    {
        startButton.OnClick(ShowBundles);
        hintButton.OnClick(ShowHint);
        resetButton.OnClick(ResetActiveLevel);
        nextLevelButton.OnClick(() => StartLevel(pack, level + 1));
        backToMenuButton.OnClick(ShowBundles);
    }

    void ShowBundles() => packs.Open(back: () => mainScreen.Open());

    public void StartLevel(int pack, int level)
    {
        (this.pack, this.level) = (pack, level);
        activeLevelData = PtPackInfo.All[pack].Level(level);
        activeLevelSaveData = PtLevelSaveData.Load(activeLevelData, Settings.GetText(StateKey));
        headerText.SetText($"{PtPackInfo.All[pack].packName}：第 {level} 关");
        StopRoutines();
        gameScreen.Open(back: () => packs.Open(pack));
        gameArea.SetupLevel(activeLevelData, activeLevelSaveData);
    }

    /// <summary>All shapes lie on the grid, and none on another one: each cell is covered.</summary>
    public void SetShapePlaced(int shape, Cell? cell)
    {
        activeLevelSaveData.placedCellPositions[shape] = cell;
        if (activeLevelSaveData.placedCellPositions.Contains(null)) SaveState();
        else Run(Complete());
    }

    IEnumerator<Wait> Complete()
    {
        Settings.Delete(StateKey);
        packs.Win(pack, level);
        gameArea.Finish();
        Sound.Play(Sounds.Win);
        Celebrate();
        foreach (var shape in gameArea.Shapes) shape.Pop(1.1f);
        yield return Wait.Seconds(VictoryDelay);
        nextLevelButton.Node.IsActive = level < PtPackInfo.Levels;
        victoryPanel.Open(back: () => packs.Open(pack));
    }

    /// <summary>What was shown once stays to be seen.</summary>
    void ResetActiveLevel()
    {
        Array.Clear(activeLevelSaveData.placedCellPositions);
        SaveState();
        gameArea.SetupLevel(activeLevelData, activeLevelSaveData);
    }

    /// <summary>For a shape that isn't where it belongs.</summary>
    void ShowHint()
    {
        var (placed, hints) = (activeLevelSaveData.placedCellPositions, activeLevelSaveData.hintsPlaced);
        var wanted = Enumerable.Range(0, placed.Length).Where(shape => placed[shape] != activeLevelData.Shapes[shape][0] && !hints.Contains(shape)).ToArray();
        if (wanted.Length == 0) return;
        var hint = Random.Pick(wanted);
        hints.Add(hint);
        SaveState();
        Sound.Play(Sounds.Coin);
        gameArea.DisplayHint(hint);
    }

    void SaveState()
    {
        Settings.Set(StateKey, activeLevelSaveData.Save());
        Settings.Save();
    }
}

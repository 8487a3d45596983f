namespace Whale.LinePuzzles.PathConnect;

/// <summary>Leads from the groups to a level, and from each solved level to the next one.</summary>
public sealed class jgdLevelManager : Component
{
    const float VictoryDelay = 1.2f;

    public LevelPacks groups;
    public jgdGameBoard board;
    public Node menuPanel, gamePlayPanel, levelCompletePanel;
    public Button playButton, ownLevelsButton, undoButton, restartButton, nextLevelButton, mainMenuButton;
    public Label levelText, completeText;

    /// <summary>The group of the levels that the child has drawn.</summary>
    static readonly int OwnLevels = LevelGroup.All.Count;

    int group;
    int no;

    protected override void OnStart()
    {
        playButton.OnClick(ShowGroups);
        ownLevelsButton.OnClick(() => LoadGame(OwnLevels, 1));
        ownLevelsButton.Node.IsActive = LevelStore.Load(Settings).Length > 0;
        undoButton.OnClick(board.Undo);
        restartButton.OnClick(() => LoadGame(group, no));
        nextLevelButton.OnClick(() => LoadGame(group, no + 1));
        mainMenuButton.OnClick(ShowLevels);
        board.Completed.Add(() => Run(ShowLevelComplete()));
    }

    protected override void OnUpdate() => undoButton.IsInteractable = board.HasUndo;

    void ShowGroups() => groups.Open(back: () => menuPanel.Open());

    void ShowLevels()
    {
        if (group == OwnLevels) menuPanel.Open();
        else groups.Open(group);
    }

    public void LoadGame(int group, int no)
    {
        (this.group, this.no) = (group, no);
        StopRoutines();
        levelText.SetText($"第 {no} 关");
        gamePlayPanel.Open(back: ShowLevels);
        board.SetUp(group == OwnLevels ? LevelStore.Load(Settings)[no - 1] : LevelGroup.All[group].Level(no));
    }

    IEnumerator<Wait> ShowLevelComplete()
    {
        var count = group == OwnLevels ? LevelStore.Load(Settings).Length : LevelGroup.Levels;
        if (group != OwnLevels) groups.Win(group, no);
        Sound.Play(Sounds.Win);
        Celebrate();
        yield return Wait.Seconds(VictoryDelay);
        completeText.SetText($"第 {no} 关");
        nextLevelButton.Node.IsActive = no < count;
        levelCompletePanel.Open(back: ShowLevels);
    }
}

namespace Whale.LinePuzzles.OneStroke;

/// <summary>
/// The page on which the child draws a level by leading an animal over an empty board. The cells that the animal doesn't visit become
/// walls. Until the level is finished, each change is saved as a draft.
/// </summary>
public sealed class LevelEditor : Component
{
    /// <summary>Seconds without input until the guide hand helps a child who can't read.</summary>
    const float GuideDelay = 2;

    /// <summary>The cell in the lower left corner, on which the animal stands before the child has drawn anything.</summary>
    static readonly Cell FirstCell = new(0, 0);

    // Number of columns and rows of a new board. Each can be at most 20, the limit for a saved level.
    public int boardW = 7;
    public int boardH = 5;

    public ybhcOneLineGameplayControl gameplay;
    public Button saveButton;
    public OwnLevels ownLevels;

    protected override void OnCreate()
    {
        gameplay.DrawingChanged.Add(SaveDraft);
        saveButton.OnClick(SaveLevel);
    }

    protected override void OnEnable()
    {
        var draft = Level.Parse(ownLevels.Store.Draft);
        gameplay.CreateLevelEditorBoard(draft ?? EmptyLevel());
    }

    protected override void OnDisable() => gameplay.Clear();

    Level EmptyLevel() => new(boardW, boardH, [FirstCell]);

    protected override void OnUpdate()
    {
        var drawing = gameplay.DrawnLevel;
        saveButton.IsInteractable = drawing.IsLongEnough;
        if (drawing.IsLongEnough)
        {
            saveButton.ShowGuideHand(idleSeconds: GuideDelay);
            return;
        }

        var hasBegun = drawing.Path.Count > 1 || drawing.Path[0] != FirstCell;
        var waitingAnimal = gameplay.WaitingAnimal;
        if (!hasBegun && waitingAnimal) waitingAnimal.ShowGuideHand(drag: gameplay.NextDrag, idleSeconds: GuideDelay);
    }

    public void StartAgain()
    {
        gameplay.CreateLevelEditorBoard(EmptyLevel());
        SaveDraft();
    }

    void SaveDraft() => ownLevels.Store.Draft = $"{gameplay.DrawnLevel}";

    void SaveLevel()
    {
        ownLevels.Store.Save($"{gameplay.DrawnLevel}");
        Sound.Play(Sounds.Win);
        Celebrate();
        Node.Close();
    }
}

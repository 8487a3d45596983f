namespace Whale.LinePuzzles.OneStroke;

/// <summary>Runs the levels of all packs, and saves how many hints are left.</summary>
public sealed class ybhcGameManager : Game
{
    const int InitialHintCount = 20;

    public static readonly string[] PackNames = ["初级", "中级", "高级", "专家级"];

    public ybhcOneLineGameplayControl gameplay;
    public Node popupHint, popupWin;
    public LevelPacks packs;
    public Label levelText, hintText;
    public Button useHintButton;

    /// <summary>Number of hints left, shared by all levels.</summary>
    public int hintCount
    {
        get => Settings.GetInt("HintCount", InitialHintCount);
        private set
        {
            Settings.Set("HintCount", value);
            Settings.Save();
        }
    }

    /// <summary>Whether this is the first level of the first pack.</summary>
    bool IsFirstLevel => packs.PackIndex == 0 && packs.Levels.Current == 1;

    /// <summary>All levels, because the animal can get stuck in each, and the guide hand then shows the restart button.</summary>
    protected override int GuidedLevels => int.MaxValue;

    protected override void OnCreate() => gameplay.onWon = CompleteLevel;

    protected override void OnUpdate()
    {
        if (IsFirstLevel) TryShowGuideHand(gameplay.WaitingAnimal, drag: gameplay.NextDrag);
        else if (gameplay.IsStuck) TryShowGuideHand(gameplay.restartButton);
    }

    protected override void ResetRound() => gameplay.Clear();

    protected override void Begin()
    {
        var level = packs.Levels.Current;
        levelText.Text = $"{PackNames[packs.PackIndex]} {level}";
        gameplay.StartNewGame(Level.Make(packs.PackIndex, level), hasLadybird: IsFirstLevel);
    }

    public void ShowHintPopup()
    {
        if (!IsPlaying) return;
        hintText.Text = $"{hintCount}";
        useHintButton.IsInteractable = hintCount > 0;
        popupHint.Open();
    }

    public void UseHint()
    {
        hintCount--;
        popupHint.Close();
        gameplay.Hint();
    }

    void CompleteLevel()
    {
        if (!IsPlaying) return;
        Win(popupWin);
        packs.Levels.SaveWin();
    }
}

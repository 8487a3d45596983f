namespace Whale.LinePuzzles.OneStroke;

/// <summary>Runs the levels of all packs, and saves how many hints are left.</summary>
public sealed class ybhcGameManager : Game
{
    public static readonly string[] PackNames = ["初级", "中级", "高级", "专家级"];

    public ybhcOneLineGameplayControl gameplay;
    public Node popupHint, popupWin;
    public LevelPacks packs;
    public Label levelText, hintText;
    public Button useHintButton;

    /// <summary>Number of hints left, shared by all levels.</summary>
    public int hintCount
    {
        get => Settings.GetInt("HintCount", 20);
        private set
        {
            Settings.Set("HintCount", value);
            Settings.Save();
        }
    }

    bool IsFirst => (packs.Pack, packs.Levels.Current) == (0, 1);

    protected override void OnCreate() => gameplay.won = CompleteLevel;

    /// <summary>
    /// In the first level the guide hand leads the animal. In later levels it points to the restart button if the animal is stuck.
    /// </summary>
    protected override void OnUpdate()
    {
        if (IsFirst) ShowGuideHand(gameplay.Waiting, drag: gameplay.NextDrag);
        else if (gameplay.IsStuck) ShowGuideHand(gameplay.restartButton);
    }

    protected override int GuidedLevels => int.MaxValue;

    protected override void ResetRound() => gameplay.Clear();

    protected override void Begin()
    {
        var (pack, level) = (packs.Pack, packs.Levels.Current);
        levelText.Text = $"{PackNames[pack]} {level}";
        gameplay.StartNewGame(Level.Make(pack, level), isFirst: IsFirst);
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

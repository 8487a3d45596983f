namespace Whale.LinePuzzles.OneStroke;

/// <summary>Runs the levels of all packs, and saves how many hints are left.</summary>
public sealed class ybhcGameManager : Game
{
    const int InitialHintCount = 20;

    /// <summary>Beginner, intermediate, advanced and expert.</summary>
    public static readonly string[] PackNames = ["初级", "中级", "高级", "专家级"];

    /// <summary>The folder with the levels of each pack.</summary>
    static readonly string[] PackFolders =
    [
        "one_stroke/Data/OneLine/Beginner",
        "one_stroke/Data/OneLine/Medium",
        "one_stroke/Data/OneLine/Expert",
        "one_stroke/Data/OneLine/Master",
    ];

    public ybhcOneLineGameplayControl gameplay;
    public Node popupHint, popupWin, editorPanel;
    public LevelPacks packs;
    public OwnLevels ownLevels;
    public Label levelText, hintText;

    /// <summary>Number of levels that the child has won, of all levels in all packs.</summary>
    public Label tLevelPassed;

    public Bar iProgress;
    public Button useHintButton, nextLevelButton;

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

    /// <summary>Number of levels in each pack.</summary>
    public static int[] LevelCounts => Array.ConvertAll(PackFolders, LevelFile.CountIn);

    /// <summary>Whether this is the first level of the first pack, in which the guide hand leads the animal to the end.</summary>
    bool IsFirstLevel => !ownLevels.IsCurrentLevelOwn && packs.PackIndex == 0 && packs.Levels.Current == 1;

    /// <summary>The guide hand may appear in all levels, because it shows the restart button when the animal is stuck.</summary>
    protected override int GuidedLevels => int.MaxValue;

    protected override void OnCreate() => gameplay.onWon = CompleteLevel;

    protected override void OnUpdate()
    {
        if (!IsPlaying) return; // The level editor, which uses the same board, has a guide hand of its own.
        var waitingAnimal = gameplay.WaitingAnimal;
        if (gameplay.IsStuck) ShowGuideHand(gameplay.restartButton);
        else if (IsFirstLevel && waitingAnimal) ShowGuideHand(waitingAnimal, drag: gameplay.NextDrag);
    }

    protected override void ResetRound()
    {
        gameplay.Clear();
        ShowProgress();
    }

    void ShowProgress()
    {
        tLevelPassed.Text = $"{packs.WonCount}/{packs.LevelCount}";
        iProgress.Fraction = (float)packs.WonCount / packs.LevelCount;
    }

    public static string PathOf(int pack, int number) => $"{PackFolders[pack]}/Level_{number}.txt";

    /// <param name="pack">Index of the pack, starting at 0.</param>
    /// <param name="number">Number of the level, starting at 1.</param>
    /// <exception cref="InvalidDataException">The file of the level is missing or damaged.</exception>
    public static Level LoadLevel(int pack, int number)
    {
        return LevelFile.Read(PathOf(pack, number), Parse);

        static Level Parse(string text)
        {
            if (Level.Parse(text) is { IsLongEnough: true } level) return level;
            throw new FormatException("The path needs at least five cells, each beside the previous one, and none of them twice.");
        }
    }

    protected override void Begin()
    {
        nextLevelButton.Node.IsActive = !ownLevels.IsCurrentLevelOwn;
        if (ownLevels.IsCurrentLevelOwn) BeginOwnLevel();
        else BeginBuiltInLevel();
    }

    void BeginOwnLevel()
    {
        levelText.Text = $"我画的 {ownLevels.Current}";
        gameplay.StartNewGame(Level.Parse(ownLevels.CurrentText)!, hasLadybird: false);
    }

    void BeginBuiltInLevel()
    {
        var levelNumber = packs.Levels.Current;
        levelText.Text = $"{PackNames[packs.PackIndex]} {levelNumber}";
        var level = packs.Levels.Load(number => LoadLevel(packs.PackIndex, number));
        gameplay.StartNewGame(level, hasLadybird: IsFirstLevel); // The demo on the start page shows a ladybird too.
    }

    public void ShowHintPopup()
    {
        if (!IsPlaying) return;
        hintText.Text = $"{hintCount}";
        useHintButton.IsInteractable = hintCount > 0;
        popupHint.Open();
    }

    /// <summary>Shows the next steps of the path. If these are the last ones, the level is won.</summary>
    public void UseHint()
    {
        hintCount--;
        popupHint.Close();
        gameplay.Hint();
    }

    void CompleteLevel()
    {
        Win(popupWin);
        if (!ownLevels.IsCurrentLevelOwn) packs.Levels.SaveWin();
    }
}

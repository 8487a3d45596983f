namespace Whale.Dichoptic.FriendEggs;

/// <summary>Sets up one level after another until a minute is over. The result is the number of levels passed.</summary>
public sealed class ZpGameManager : Game
{
    const float gameTime = 60;

    /// <summary>Seconds for which the hatched animal is shown.</summary>
    const float NextLevelDelay = 1;

    /// <summary>
    /// After a wrong egg, an error message is shown for this many seconds. Meanwhile, taps are ignored, so that guessing doesn't pay.
    /// </summary>
    const float errorMessageDuration = 1.25f;

    /// <summary>The animal whose egg the child has to find.</summary>
    public ZpAnimal animalDisplay;

    public ZpEgg[] eggPositions = [];
    public Node gameOverPanel, errorMessagePanel;
    public Label levelText, finalScoreText;
    public RoundTimer clock;

    int currentLevel;

    protected override void ResetRound()
    {
        errorMessagePanel.Hide();
        Show(false);
    }

    void Show(bool areSeen)
    {
        animalDisplay.Node.IsActive = areSeen;
        foreach (var egg in eggPositions) egg.Node.IsActive = areSeen;
    }

    protected override void Begin()
    {
        Show(true);
        currentLevel = 1;
        clock.Begin(gameTime, OnTimeUp);
        GenerateLevel();
    }

    void GenerateLevel()
    {
        var animal = Random.Range(0, Friends.All.Length);
        animalDisplay.SetAnimal(Friends.All[animal].Animal);
        var eggs = eggPositions.ToArray();
        Random.Shuffle(eggs);
        eggs[0].SetEgg(Friends.All[animal].Egg, Friends.All[animal].Animal);
        for (var i = 1; i < eggs.Length; i++) eggs[i].SetEgg(i <= PinkEggs(currentLevel) ? Friends.PinkEgg : Friends.All[AnyBut(animal)].Egg);
        levelText.Text = $"第 {currentLevel} 关";
    }

    /// <summary>Returns how many of the three wrong eggs are plain pink ones, which are easy to rule out.</summary>
    static int PinkEggs(int level) => level switch { <= 10 => 3, <= 20 => 2, _ => 0 };

    int AnyBut(int animal) => (animal + Random.Range(1, Friends.All.Length)) % Friends.All.Length;

    public void OnEggClicked(ZpEgg egg)
    {
        if (!IsPlaying || IsCoolingDown) return;
        if (egg.isCorrectEgg)
        {
            currentLevel++;
            animalDisplay.PlayHighlightAnimation();
            egg.Hatch();
            Run(NextLevel());
        }
        else
        {
            egg.MarkWrong();
            CoolDown(errorMessageDuration, eggPositions);
            errorMessagePanel.ShowBriefly(errorMessageDuration);
        }
    }

    IEnumerator<Wait> NextLevel()
    {
        yield return Wait.Seconds(NextLevelDelay);
        yield return Wait.While(() => IsCoolingDown);
        GenerateLevel();
    }

    void OnTimeUp()
    {
        finalScoreText.Text = $"通过了 {currentLevel - 1} 关";
        if (currentLevel > 1) Win(gameOverPanel, NextLevelDelay);
        else LoseUnlessRecord(gameOverPanel, after: NextLevelDelay);
    }
}

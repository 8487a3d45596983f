namespace Whale.Dichoptic.FriendEggs;

/// <summary>Deals one level after the other until the minute is over. How many were passed is the result.</summary>
public sealed class ZpGameManager : Single<ZpGameManager>
{
    /// <summary>Seconds for the hatched animal to be seen.</summary>
    const float NextLevelDelay = 1;

    public float gameTime = 60;

    public ZpUIManager uiManager;
    public ZpAudioManager audioManager;

    /// <summary>The one whose egg is looked for.</summary>
    public ZpAnimal animalDisplay;

    public ZpEgg[] eggPositions = [];

    int currentLevel;
    bool isPlaying;

    public void StartGame()
    {
        CancelAll();
        (currentLevel, isPlaying) = (1, true);
        uiManager.ShowGamePanel();
        uiManager.clock.Begin(gameTime, OnTimeUp);
        GenerateLevel();
    }

    public void QuitGame()
    {
        CancelAll();
        isPlaying = false;
        uiManager.clock.Stop();
        uiManager.ShowStartPanel();
    }

    void GenerateLevel()
    {
        var animal = Random.Range(0, Friends.All.Length);
        animalDisplay.SetAnimal(Friends.All[animal].Animal);
        var eggs = eggPositions.ToArray();
        Random.Shuffle(eggs);
        eggs[0].SetEgg(Friends.All[animal].Egg, Friends.All[animal].Animal);
        for (var i = 1; i < eggs.Length; i++) eggs[i].SetEgg(i <= PinkEggs(currentLevel) ? Friends.PinkEgg : Friends.All[AnyBut(animal)].Egg);
        uiManager.UpdateLevelText(currentLevel);
    }

    /// <summary>How many of the three wrong eggs are nobody's, and quickly told from the right one.</summary>
    static int PinkEggs(int level) => level switch { <= 10 => 3, <= 20 => 2, _ => 0 };

    int AnyBut(int animal) => (animal + Random.Range(1, Friends.All.Length)) % Friends.All.Length;

    /// <summary>After a wrong egg no other one counts while the child is told, so that it pays to look first.</summary>
    public void OnEggClicked(ZpEgg egg)
    {
        if (!isPlaying || uiManager.IsErrorShown) return;
        if (egg.isCorrectEgg)
        {
            currentLevel++;
            audioManager.PlayCorrectSound();
            animalDisplay.PlayHighlightAnimation();
            egg.Hatch();
            After(NextLevelDelay, GenerateLevel);
        }
        else
        {
            audioManager.PlayWrongSound();
            uiManager.ShowErrorMessage();
            egg.Refuse();
        }
    }

    void OnTimeUp()
    {
        CancelAll();
        isPlaying = false;
        audioManager.PlayTimeUpSound();
        After(NextLevelDelay, () => uiManager.ShowGameOverPanel(currentLevel - 1));
    }
}

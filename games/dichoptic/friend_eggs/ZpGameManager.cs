namespace Whale.Dichoptic.FriendEggs;

/// <summary>Sets up one level after another until the time is up. The result is the number of levels passed.</summary>
public sealed class ZpGameManager : Game
{
    /// <summary>Seconds between the tap on the right egg and the next level, so that the child sees the hatched animal.</summary>
    const float NextLevelDelay = 1;

    /// <summary>Duration of a round, in seconds.</summary>
    public float gameTime = 60;

    /// <summary>After a wrong egg, an error message is shown for this many seconds. Meanwhile, the egg ignores taps.</summary>
    public float errorMessageDuration = 1.25f;

    /// <summary>The animal whose egg the child has to find.</summary>
    public ZpAnimal animalDisplay;

    /// <summary>Despite the name, these are the eggs themselves.</summary>
    public ZpEgg[] eggPositions = [];

    public Node gameOverPanel, errorMessagePanel;
    public Label levelText, finalScoreText;
    public RoundClock clock;

    int currentLevel;

    /// <summary>Whether the child has found the right egg, and the next level follows.</summary>
    bool isHatching;

    protected override void ResetRound()
    {
        errorMessagePanel.Hide();
        SetVisible(false);
    }

    protected override void Begin()
    {
        SetVisible(true);
        currentLevel = 1;
        clock.Begin(gameTime, OnTimeUp);
        GenerateLevel();
    }

    /// <summary>Shows or hides the animal and all eggs.</summary>
    void SetVisible(bool areVisible)
    {
        animalDisplay.Node.IsActive = areVisible;
        foreach (var egg in eggPositions) egg.Node.IsActive = areVisible;
    }

    void GenerateLevel()
    {
        isHatching = false;
        levelText.Text = $"第 {currentLevel} 关";
        var friendIndex = Random.Range(0, Friends.All.Length);
        var (animal, matchingEgg) = Friends.All[friendIndex];
        animalDisplay.SetAnimal(animal);

        // The first egg after shuffling is the right one, because only this egg contains an animal.
        var eggs = eggPositions.ToArray();
        Random.Shuffle(eggs);
        eggs[0].SetEgg(matchingEgg, animal);
        var pinkEggCount = PinkEggCount(currentLevel);
        for (var i = 1; i < eggs.Length; i++)
        {
            var isPink = i <= pinkEggCount;
            eggs[i].SetEgg(isPink ? Friends.PinkEgg : RandomWrongEgg(friendIndex));
        }
    }

    /// <summary>Returns how many of the three wrong eggs are plain pink ones, which are easy to rule out.</summary>
    static int PinkEggCount(int level) => level switch
    {
        <= 10 => 3,
        <= 20 => 2,
        _ => 0, // From here on, no wrong egg is easy to rule out.
    };

    /// <summary>Returns the egg of any other animal.</summary>
    /// <param name="friendIndex">Index of the animal in <see cref="Friends.All"/>.</param>
    Art RandomWrongEgg(int friendIndex)
    {
        var otherIndex = (friendIndex + Random.Range(1, Friends.All.Length)) % Friends.All.Length;
        return Friends.All[otherIndex].Egg;
    }

    /// <summary>Handles a tap on an egg. An egg that the child has found reports no further taps.</summary>
    public void OnEggClicked(ZpEgg egg)
    {
        if (!IsPlaying) return;
        if (egg.isCorrectEgg)
        {
            isHatching = true;
            currentLevel++;
            errorMessagePanel.Hide(); // The child may have tapped a wrong egg just before.
            animalDisplay.PlayHighlightAnimation();
            egg.Hatch();
            Run(NextLevel());
        }
        else
        {
            // The child meant the egg that was here before.
            if (IsTapLate) return;
            egg.MarkWrong();
            errorMessagePanel.ShowBriefly(errorMessageDuration);
            // While the right egg hatches, all eggs ignore taps, because another mistake would delay the next level even more.
            ZpEgg[] disabledEggs = isHatching ? eggPositions : [egg];
            CoolDown(errorMessageDuration, disabledEggs);
        }
    }

    IEnumerator<Wait> NextLevel()
    {
        yield return Wait.Seconds(NextLevelDelay);
        // The child may have tapped a wrong egg while the right one hatched.
        yield return Wait.While(() => IsCoolingDown);
        GenerateLevel();
        ExpectLateTaps(UsualReaction);
    }

    void OnTimeUp()
    {
        var passedLevels = currentLevel - 1;
        finalScoreText.Text = $"通过了 {passedLevels} 关";
        if (passedLevels > 0) Win(gameOverPanel);
        else Lose(gameOverPanel);
    }
}

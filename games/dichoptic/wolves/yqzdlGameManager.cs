namespace Whale.Dichoptic.Wolves;

/// <summary>Hides wolves in a flock, and lets the child find them before the time is up.</summary>
public sealed class yqzdlGameManager : Component
{
    /// <summary>Seconds for a flock.</summary>
    const float gameTime = 60;

    /// <summary>Where the middles of the sheep may be.</summary>
    static readonly Rect Field = new(new(-1070, -450), new(1070, 250));

    public yqzdlUIManager screens;
    public Node sheepContainer;

    int currentLevel;
    int remainingWolves;
    int tappedSheep;

    /// <summary>The direction of the wolves' stripes.</summary>
    int targetRotationGroup;

    bool isGameRunning;

    yqzdlDifficultyData Flock => yqzdlDifficultyData.All[currentLevel];

    protected override void OnStart()
    {
        for (var i = 0; i < screens.difficultyButtons.Length; i++)
        {
            var level = i;
            screens.difficultyButtons[level].OnClick(() => StartGame(level));
        }
        screens.retryButtonVictory.OnClick(() => StartGame(currentLevel));
        screens.retryButtonFail.OnClick(() => StartGame(currentLevel));
    }

    void StartGame(int level)
    {
        (currentLevel, tappedSheep, isGameRunning) = (level, 0, true);
        remainingWolves = Random.Range(Flock.MinWolfCount, Flock.MaxWolfCount + 1);
        targetRotationGroup = Random.Range(0, Flock.Patterns.Length);
        screens.gamePanel.Open(back: StopGame);
        screens.UpdateGameInfo(remainingWolves, Flock.Patterns, targetRotationGroup);
        screens.clock.Begin(gameTime, () => GameOver(victory: false));
        ClearAllSheep();
        GenerateSheep();
    }

    /// <summary>Those that stand nearer are drawn over the others.</summary>
    void GenerateSheep()
    {
        var places = Random.Scatter(Flock.Animals, Field, gap: Flock.SheepSize * 1.05f);
        var wolves = new bool[places.Length];
        wolves.AsSpan(0, remainingWolves).Fill(true);
        Random.Shuffle(wolves);
        foreach (var (place, isWolf) in places.Zip(wolves).OrderByDescending(one => one.First.Y))
        {
            var direction = isWolf ? targetRotationGroup : (targetRotationGroup + Random.Range(1, Flock.Patterns.Length)) % Flock.Patterns.Length;
            var sheep = new yqzdlSheep { pattern = Flock.Patterns[direction], isWolf = isWolf, looksLeft = Random.Chance(0.5f), Clicked = OnSheepClicked };
            sheepContainer.Put(Drawing(sheep, Flock.SheepSize, Flock.SheepSize * Props.SheepHeight)).At(place.X, place.Y);
            sheep.ComeFrom(new(place.X + (place.X < 0 ? -1400 : 1400), place.Y));
        }
    }

    void ClearAllSheep()
    {
        foreach (var sheep in sheepContainer.Children) sheep.Destroy();
    }

    void OnSheepClicked(yqzdlSheep sheep)
    {
        if (!isGameRunning) return;
        if (!sheep.isWolf)
        {
            Sound.Play(Sounds.Sheep);
            tappedSheep++;
            return;
        }
        Sound.Play(Sounds.Wolf);
        sheep.RunAway();
        screens.UpdateGameInfo(--remainingWolves, Flock.Patterns, targetRotationGroup);
        if (remainingWolves == 0) GameOver(victory: true);
    }

    /// <summary>The last wolf is seen running, and those that weren't found show their faces.</summary>
    void GameOver(bool victory)
    {
        isGameRunning = false;
        screens.clock.Stop();
        Sound.Play(victory ? Sounds.Win : Sounds.Lose);
        foreach (var sheep in sheepContainer.GetAll<yqzdlSheep>()) sheep.ShowFace();
        if (victory) Celebrate();
        screens.ShowStars(3 - Math.Min(2, tappedSheep));
        After(1.2f, () => (victory ? screens.victoryPanel : screens.failPanel).Open(back: StopGame));
    }

    /// <summary>Lets the child choose another flock.</summary>
    public void StopGame()
    {
        isGameRunning = false;
        CancelAll();
        screens.clock.Stop();
        ClearAllSheep();
        screens.ShowLevelSelectPanel();
    }
}

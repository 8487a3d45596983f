namespace Whale.Dichoptic.CrowdedFruit;

/// <summary>Leads through the levels: in each the child finds all fruit of one kind before the time is up.</summary>
public sealed class yjzsgGameManager : Single<yjzsgGameManager>
{
    /// <summary>Seconds until the result covers the crate: in them the last fruit arrives, or those that were missed show themselves.</summary>
    const float LastLook = 1, LookBack = 2;

    /// <summary>Seconds for a level.</summary>
    public float gameTime = 180;

    public int initialTargetCount = 5;
    public int targetCountIncrement = 2;
    public int maxTargetCount = 15;

    public required yjzsgUIManager screens;
    public required yjzsgFruitSpawner spawner;

    int currentLevel = 1;
    int targetFruitType;
    int fruitLeft;

    /// <summary>Taps count and the clock runs.</summary>
    bool isGameActive;

    public void StartGame() => StartNewLevel(1);
    public void ContinueToNextLevel() => StartNewLevel(currentLevel + 1);
    public void RestartLevel() => StartNewLevel(currentLevel);

    void StartNewLevel(int level)
    {
        (currentLevel, isGameActive) = (level, true);
        targetFruitType = Random.Range(0, GetAvailableFruitTypes(level));
        fruitLeft = Math.Min(initialTargetCount + targetCountIncrement * (level - 1), maxTargetCount);
        screens.ShowGamePanel(level);
        screens.UpdateTargetInfo(targetFruitType, fruitLeft);
        screens.clock.Begin(gameTime, () => GameOver(isWon: false));
        spawner.SpawnFruits(targetFruitType, fruitLeft, GetAvailableFruitTypes(level));
        Sound.PlayMusic(Tunes.Detective);
    }

    public static int GetAvailableFruitTypes(int level) => level <= 2 ? 4 : level <= 4 ? 6 : 8;

    public void OnFruitClicked(yjzsgFruit fruit)
    {
        if (!isGameActive) return;
        if (fruit.fruitType != targetFruitType)
        {
            Sound.Play(Sounds.Wrong);
            fruit.Shake(10);
            return;
        }
        fruitLeft--;
        Sound.Play(Sounds.Right);
        screens.Collect(fruit);
        screens.UpdateTargetInfo(targetFruitType, fruitLeft);
        if (fruitLeft == 0) GameOver(isWon: true);
    }

    void GameOver(bool isWon)
    {
        isGameActive = false;
        screens.clock.Stop();
        Sound.StopMusic();
        Sound.Play(isWon ? Sounds.Win : Sounds.Lose);
        if (!isWon) ShowMissed();
        After(isWon ? LastLook : LookBack, () => screens.ShowResult(isWon));
    }

    void ShowMissed()
    {
        foreach (var fruit in World.FindAll<yjzsgFruit>())
            if (fruit.fruitType == targetFruitType) fruit.Pop(1.6f).Repeat(7);
    }

    public void CleanupBeforeSceneChange()
    {
        isGameActive = false;
        CancelAll();
        screens.clock.Stop();
        Sound.StopMusic();
    }
}

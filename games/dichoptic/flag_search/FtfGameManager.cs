namespace Whale.Dichoptic.FlagSearch;

/// <summary>Begins one round after the other until the child has enough.</summary>
public sealed class FtfGameManager : Single<FtfGameManager>
{
    const int totalFlags = 50;
    const int targetFlagsCount = 8;

    /// <summary>Seconds.</summary>
    const float gameTime = 90;

    const float resultShowTime = 1;

    /// <summary>Seconds until the last flag is gone, or in which the child sees what was left.</summary>
    const float VanishTime = 0.4f, LookBack = 1.2f;

    public FtfUIManager uiManager;
    public FtfFlagGenerator flagGenerator;
    public FtfAudioManager audioManager;

    int foundFlags;
    bool isGameActive;

    public void StartGame()
    {
        (foundFlags, isGameActive) = (0, true);
        uiManager.ShowGamePanel();
        uiManager.SetTargetFlagImage(flagGenerator.GenerateFlags(totalFlags, targetFlagsCount));
        uiManager.UpdateRemainingFlags(targetFlagsCount);
        uiManager.clock.Begin(gameTime, () => GameOver(isVictory: false));
    }

    public void StopGame()
    {
        CancelAll();
        isGameActive = false;
        flagGenerator.ClearFlags();
        uiManager.clock.Stop();
        uiManager.ShowStartPanel();
    }

    public void OnFlagClicked(FtfFlag flag)
    {
        if (!isGameActive) return;
        if (!flag.isTargetFlag)
        {
            audioManager.PlayFlagWrongSound();
            flag.Refuse();
            return;
        }
        audioManager.PlayFlagCorrectSound();
        flag.Leave();
        uiManager.UpdateRemainingFlags(targetFlagsCount - ++foundFlags);
        if (foundFlags == targetFlagsCount) GameOver(isVictory: true);
    }

    void GameOver(bool isVictory)
    {
        isGameActive = false;
        uiManager.clock.Stop();
        if (isVictory) audioManager.PlayLevelCompleteSound();
        else audioManager.PlayGameOverSound();
        foreach (var flag in World.FindAll<FtfFlag>().Where(flag => flag.isTargetFlag && !flag.hasBeenClicked)) flag.Pop(1.4f).Repeat(4);
        After(isVictory ? VanishTime : LookBack, () => ShowResult(isVictory));
    }

    void ShowResult(bool isVictory)
    {
        flagGenerator.ClearFlags();
        if (isVictory) uiManager.ShowVictory();
        else uiManager.ShowDefeat();
        After(resultShowTime, StartGame);
    }
}

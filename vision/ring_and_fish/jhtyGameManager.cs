using Whale.Vision.RedBlue;

namespace Whale.Vision.RingAndFish;

/// <summary>Measures how far the halves of the ring may part, one way and the other, and then lets the ring catch fish.</summary>
public sealed class jhtyGameManager : Single<jhtyGameManager>
{
    public enum GameState { SelectionPhase_Gather, SelectionPhase_Spread, GamePlaying, GameOver }

    /// <summary>Seconds of a game.</summary>
    public float gameTime = 300;

    /// <summary>Seconds from one fish to the next, more or less.</summary>
    public float fishSpawnInterval = 3;

    /// <summary>The most that swim at once.</summary>
    public int maxFishCount = 8;

    public required jhtyCircleController selectionCircleController, gameCircleController;
    public required jhtyFishSpawner fishSpawner;
    public required jhtyUIManager uiManager;
    public SoundClip? catchFishSound;

    float gatherDistance, spreadDistance, remainingTime;

    public GameState CurrentState { get; private set; }
    public int Score { get; private set; }

    protected override void OnStart()
    {
        uiManager.separateButton.OnClick(OnSeparateButtonClicked);
        uiManager.confirmButton.OnClick(() => Take(selectionCircleController.GetCurrentDistance()));
        uiManager.retestButton.OnClick(ReturnToSelection);
        uiManager.playAgainButton.OnClick(StartGame);
        ReturnToSelection();
    }

    protected override void OnUpdate()
    {
        if (selectionCircleController.IsSeparating && RangeGuide.IsAtEdge(selectionCircleController.redCircle)) Take(0);
    }

    public void ReturnToSelection() => Measure(GameState.SelectionPhase_Gather);

    /// <summary>With the distances that were measured last.</summary>
    public void StartGame()
    {
        (CurrentState, Score, remainingTime) = (GameState.GamePlaying, 0, gameTime);
        uiManager.ShowGamePanel();
        uiManager.UpdateScore(Score);
        uiManager.UpdateTimer(remainingTime);
        var ratio = selectionCircleController.circleRadius / gameCircleController.circleRadius;
        gameCircleController.StartAutoMovement(gatherDistance / ratio, spreadDistance / ratio);
        Every(1, CountDown);
        SpawnFish();
    }

    public void AddScore(int points)
    {
        if (CurrentState != GameState.GamePlaying) return;
        Score += points;
        uiManager.UpdateScore(Score);
        Sound.Play(catchFishSound);
    }

    void Measure(GameState phase)
    {
        CurrentState = phase;
        selectionCircleController.ResetCircles();
        uiManager.ShowSelectionPanel(phase == GameState.SelectionPhase_Gather);
    }

    void OnSeparateButtonClicked()
    {
        selectionCircleController.OnSeparateButtonClicked();
        uiManager.ShowSeparation(selectionCircleController.IsSeparating);
    }

    void Take(float distance)
    {
        if (CurrentState == GameState.SelectionPhase_Gather)
        {
            gatherDistance = distance;
            Measure(GameState.SelectionPhase_Spread);
        }
        else
        {
            spreadDistance = distance;
            StartGame();
        }
    }

    void CountDown()
    {
        remainingTime--;
        uiManager.UpdateTimer(remainingTime);
        if (remainingTime <= 0) EndGame();
    }

    void SpawnFish()
    {
        if (fishSpawner.GetCurrentFishCount() < maxFishCount) fishSpawner.SpawnFish();
        After(fishSpawnInterval * Random.Range(0.7f, 1.3f), SpawnFish);
    }

    void EndGame()
    {
        CurrentState = GameState.GameOver;
        CancelAll();
        gameCircleController.StopAutoMovement();
        fishSpawner.ClearAllFish();
        uiManager.ShowGameOverPanel(Score);
    }
}

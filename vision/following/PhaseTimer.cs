namespace Whale.Vision.Following;

/// <summary>Counts down the seconds of a training phase or a rest, and shows them.</summary>
public abstract class PhaseTimer : Component
{
    PhasePanels? uiController;
    double currentTime;
    int shownSeconds;

    public Signal TimerFinished { get; } = new();
    public bool IsTimerRunning { get; private set; }

    /// <summary>Whether the current countdown is for a training phase rather than a rest.</summary>
    public bool IsGameTimer { get; private set; }

    public void StartGameTimer(float seconds) => StartTimer(seconds, isGameTimer: true);
    public void StartRestTimer(float seconds) => StartTimer(seconds, isGameTimer: false);
    public void StopTimer() => IsTimerRunning = false;

    protected override void OnStart() => uiController = World.Find<PhasePanels>();

    protected override void OnUpdate()
    {
        if (!IsTimerRunning) return;
        currentTime = Math.Max(0, currentTime - Time.Delta);
        if (Round(currentTime) != shownSeconds) UpdateUI();
        if (currentTime > 0) return;
        IsTimerRunning = false;
        TimerFinished.Raise();
    }

    /// <summary>Rounds the remaining seconds to the whole number that is shown. By default it rounds up.</summary>
    protected virtual int Round(double seconds) => (int)Math.Ceiling(seconds);

    void StartTimer(float seconds, bool isGameTimer)
    {
        (currentTime, IsGameTimer, IsTimerRunning) = (seconds, isGameTimer, true);
        UpdateUI();
    }

    void UpdateUI()
    {
        shownSeconds = Round(currentTime);
        if (!uiController) return;
        if (IsGameTimer) uiController.UpdateGameTimer(shownSeconds);
        else uiController.UpdateRestTimer(shownSeconds);
    }
}

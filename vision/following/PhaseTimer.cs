namespace Whale.Vision.Following;

/// <summary>Counts down the seconds of a training phase or a rest, and shows them.</summary>
public abstract class PhaseTimer : Component
{
    PhasePanels? uiController;

    /// <summary>Seconds until the countdown ends.</summary>
    double currentTime;

    int shownSeconds;

    public Signal TimerFinished { get; } = new();
    public bool IsTimerRunning { get; private set; }

    /// <summary>Whether the current countdown is for a training phase rather than a rest.</summary>
    public bool IsGameTimer { get; private set; }

    protected override void OnStart() => uiController = World.Find<PhasePanels>();

    public void StartGameTimer(float seconds) => StartTimer(seconds, isGameTimer: true);
    public void StartRestTimer(float seconds) => StartTimer(seconds, isGameTimer: false);

    void StartTimer(float seconds, bool isGameTimer)
    {
        currentTime = seconds;
        IsGameTimer = isGameTimer;
        IsTimerRunning = true;
        UpdateUI();
    }

    public void StopTimer() => IsTimerRunning = false;

    protected override void OnUpdate()
    {
        if (!IsTimerRunning) return;
        currentTime = Math.Max(0, currentTime - Time.Delta);
        if (RoundSeconds(currentTime) != shownSeconds) UpdateUI();
        if (currentTime > 0) return;
        IsTimerRunning = false;
        TimerFinished.Raise();
    }

    void UpdateUI()
    {
        shownSeconds = RoundSeconds(currentTime);
        if (!uiController) return;
        if (IsGameTimer) uiController.UpdateGameTimer(shownSeconds);
        else uiController.UpdateRestTimer(shownSeconds);
    }

    /// <summary>Rounds the remaining seconds to the whole number that is shown. By default it rounds up.</summary>
    protected virtual int RoundSeconds(double seconds) => (int)Math.Ceiling(seconds);
}

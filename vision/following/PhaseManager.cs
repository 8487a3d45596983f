namespace Whale.Vision.Following;

/// <summary>Alternates endlessly between training and rest, once the child has pressed start.</summary>
public abstract class PhaseManager : Component
{
    /// <summary>Duration of a rest in seconds.</summary>
    public float restTime = 30;

    // The other components of the exercise. Each can be missing.
    protected PhasePanels? uiController;
    protected MovingBall? ballMovement;
    protected PhaseTimer? timerSystem;
    protected BackgroundMusic? audioManager; // for exercises that pause their music

    public GameState CurrentState { get; private set; }

    /// <summary>Duration of a training phase. Each exercise has its own public field for this value.</summary>
    protected abstract float TrainingSeconds { get; }

    protected override void OnStart()
    {
        InitializeComponents();
        if (uiController) uiController.startButton.OnClick(StartGame);
        if (timerSystem) timerSystem.TimerFinished.Add(OnTimerFinished);
        ChangeState(GameState.Start);
    }

    /// <summary>Finds the other components of the exercise. A debug panel can call this again.</summary>
    public void InitializeComponents()
    {
        uiController = World.Find<PhasePanels>();
        ballMovement = World.Find<MovingBall>();
        timerSystem = World.Find<PhaseTimer>();
        audioManager = World.Find<BackgroundMusic>();
    }

    public virtual void StartGame() => ChangeState(GameState.Playing);

    public virtual void ChangeState(GameState next)
    {
        Log.Info($"[{GetType().Name}] 状态切换: {CurrentState} -> {next}");
        CurrentState = next;
        if (uiController) uiController.ShowPanel(next);
        if (ballMovement) ballMovement.StopMovement();
        if (timerSystem) timerSystem.StopTimer();

        if (next == GameState.Playing)
        {
            if (ballMovement) ballMovement.StartMovement();
            if (timerSystem) timerSystem.StartGameTimer(TrainingSeconds);
        }
        else if (next == GameState.Rest)
        {
            if (timerSystem) timerSystem.StartRestTimer(restTime);
        }
    }

    /// <summary>Returns to the start panel, or leaves the exercise if that panel is already open.</summary>
    protected override bool OnBack()
    {
        if (CurrentState == GameState.Start) return false;
        ChangeState(GameState.Start);
        return true;
    }

    void OnTimerFinished()
    {
        var next = CurrentState == GameState.Playing ? GameState.Rest : GameState.Playing;
        ChangeState(next);
    }
}

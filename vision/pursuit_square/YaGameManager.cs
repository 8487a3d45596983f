using Whale.Vision.Following;

namespace Whale.Vision.PursuitSquare;

/// <summary>Alternates endlessly between training and rest, once the child has pressed start.</summary>
public sealed class YaGameManager : Component
{
    /// <summary>Duration of a training phase in seconds.</summary>
    public float gameSessionTime = 60;

    /// <summary>Duration of a rest in seconds.</summary>
    public float restTime = 10;

    public Node gamePanel, restPanel;
    public Label timerText, restTimerText;
    public YaPanelTransition panelTransition;

    /// <summary>Moves the <see cref="ball"/>.</summary>
    public YaDotMovement dotMovement;

    public Ball ball;

    /// <summary>Seconds until the training phase ends.</summary>
    float currentGameTime;

    Coroutine? rest;

    public bool IsPaused { get; private set; } = true;
    public bool IsResting { get; private set; }

    /// <summary>Prepares the first training phase, which is paused until <see cref="TogglePause"/> is called.</summary>
    public void InitializeGame()
    {
        rest?.Stop();
        IsPaused = true;
        IsResting = false;
        dotMovement.ResetPosition();
        ShowTime(gameSessionTime);
    }

    void ShowTime(float secondsLeft)
    {
        currentGameTime = secondsLeft;
        timerText.Text = secondsLeft.ToClock();
    }

    public void TogglePause() => IsPaused = !IsPaused;

    protected override void OnUpdate()
    {
        var isTraining = !IsPaused && !IsResting;
        dotMovement.isMoving = isTraining;
        if (isTraining) UpdateGameTimer();
    }

    void UpdateGameTimer()
    {
        ShowTime(MathF.Max(0, currentGameTime - Time.Delta));
        if (currentGameTime == 0) StartRest();
    }

    void StartRest()
    {
        Log.Info("开始休息");
        IsResting = true;
        Change(gamePanel, restPanel);
        rest = Run(Rest());
    }

    IEnumerator<Wait> Rest()
    {
        for (var secondsLeft = restTime; secondsLeft > 0; secondsLeft--)
        {
            restTimerText.Text = $"{MathF.Ceiling(secondsLeft)}";
            yield return Wait.Seconds(1);
        }
        restTimerText.Text = "0";
        Log.Info("休息时间结束");
        EndRest();
    }

    void EndRest()
    {
        Log.Info("结束休息，返回游戏");
        IsResting = false;
        ShowTime(gameSessionTime);
        ball.ShowNextPicture();
        Change(restPanel, gamePanel);
    }

    /// <summary>Fades from one panel to another.</summary>
    public void Change(Node from, Node to) => panelTransition.Change(from, to);
}

using Whale.Vision.Following;

namespace Whale.Vision.PursuitSquare;

/// <summary>Alternates endlessly between training and rest, once the child has pressed start.</summary>
public sealed class YaGameManager : Component
{
    public Node gamePanel, restPanel;
    public Label timerText, restTimerText;
    public YaPanelTransition panelTransition;
    public YaDotMovement dotMovement;
    public Ball ball;

    /// <summary>Duration of a training phase and of a rest, in seconds.</summary>
    const float gameSessionTime = 60, restTime = 10;

    float currentGameTime;
    Coroutine? rest;

    public bool IsPaused { get; private set; } = true;
    public bool IsResting { get; private set; }

    protected override void OnUpdate()
    {
        var isTraining = !IsPaused && !IsResting;
        dotMovement.isMoving = isTraining;
        if (isTraining) UpdateGameTimer();
    }

    /// <summary>Prepares the first training phase, which is paused until <see cref="TogglePause"/> is called.</summary>
    public void InitializeGame()
    {
        rest?.Stop();
        (IsPaused, IsResting) = (true, false);
        dotMovement.ResetPosition();
        ShowTime(gameSessionTime);
    }

    public void TogglePause() => IsPaused = !IsPaused;

    void UpdateGameTimer()
    {
        ShowTime(MathF.Max(0, currentGameTime - Time.Delta));
        if (currentGameTime == 0) StartRest();
    }

    void ShowTime(float left)
    {
        currentGameTime = left;
        timerText.Text = left.ToClock();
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
        for (var left = restTime; left > 0; left--)
        {
            restTimerText.Text = $"{MathF.Ceiling(left)}";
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
        currentGameTime = gameSessionTime;
        ball.TakeNext();
        Change(restPanel, gamePanel);
    }

    public void Change(Node from, Node to) => panelTransition.Change(from, to);
}

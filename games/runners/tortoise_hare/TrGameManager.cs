namespace Whale.Runners.TortoiseHare;

/// <summary>
/// A race lasts until the hare catches the tortoise. Only the eye that the child trains sees the animals and the obstacles.
/// </summary>
public sealed class TrGameManager : Game
{
    /// <summary>After more collisions than this, the race ends at once, even if the hare is still on its way.</summary>
    const int MaxHits = 2;

    /// <summary>Fraction of the full speed at the start and after a collision.</summary>
    const float FirstPace = 0.5f;

    /// <summary>Seconds from the start, or from the last collision, until the race reaches its full speed.</summary>
    const float WarmUpSeconds = 60;

    /// <summary>Seconds without praise after a collision, so that the child doesn't feel praised for it.</summary>
    const float SecondsWithoutPraise = 1;

    public Node startPanel, gameOverPanel;
    public Label scoreText, gameOverTitle;
    public Picture gameOverPicture;
    public EyeReminder reminder;
    public TrTurtle currentTurtle;
    public TrRabbit currentRabbit;
    public TrObstacleSpawner obstacleSpawner;
    public TrBackgroundScroller background;

    int score;

    /// <summary>Number of collisions in this race.</summary>
    int hitCount;

    /// <summary>Time of the last collision.</summary>
    double lastHitTime;

    /// <summary>Time from which the race speeds up: its start or the last collision.</summary>
    double warmUpStart;

    /// <summary>
    /// Seconds by which the race advances in this frame. They are fewer than <c>Time.Delta</c> at first, because the race starts in slow
    /// motion and speeds up gradually.
    /// </summary>
    public float RaceDeltaSeconds
    {
        get
        {
            if (!IsPlaying) return 0;
            var warmUpProgress = MathF.Min(1, (float)(Time.Now - warmUpStart) / WarmUpSeconds);
            return Time.Delta * float.Lerp(FirstPace, 1, warmUpProgress);
        }
    }

    /// <summary>Sets the eye that sees the race, and with it the colours of everything. Then opens the start page.</summary>
    public void SetTheme(Eye eye)
    {
        currentTurtle.ShowOnlyTo(eye);
        currentRabbit.ShowOnlyTo(eye);
        obstacleSpawner.eye = eye;
        background.trainedEye = eye;
        startPanel.Open();
    }

    protected override void ResetRound()
    {
        SetScore(0);
        hitCount = 0;
        obstacleSpawner.Clear();
        ShowAnimals(false);
    }

    protected override void Begin()
    {
        warmUpStart = Time.Now;
        ShowAnimals(true);
        currentTurtle.ResetTurtle();
        currentRabbit.ResetRabbit();
    }

    void ShowAnimals(bool areVisible)
    {
        currentTurtle.Node.IsActive = areVisible;
        currentRabbit.Node.IsActive = areVisible;
    }

    public void AddScore()
    {
        SetScore(score + 1);
        // Before the first collision of a race, lastHitTime still belongs to the previous race.
        var hasJustCollided = hitCount > 0 && Time.Now < lastHitTime + SecondsWithoutPraise;
        if (hasJustCollided) return;
        reminder.CountSuccess();
        Sound.Play(Sounds.Coin);
        currentTurtle.ShowFloatingText("+1", new Color(1, 1, 0));
    }

    void SetScore(int newScore)
    {
        score = newScore;
        scoreText.Text = $"Score: {score}";
    }

    public void OnTurtleHitObstacle()
    {
        if (!IsPlaying) return;
        hitCount++;
        reminder.CountFailure();
        lastHitTime = Time.Now;
        warmUpStart = Time.Now;
        currentTurtle.picture.MarkWrong(Sounds.Hit);
        ShakeScreen();
        currentTurtle.StartBlinking();
        currentRabbit.StartCatchup();
        if (hitCount > MaxHits) GameOver();
    }

    /// <summary>Ends the race. Everything stays where it is until the next one.</summary>
    public void GameOver()
    {
        if (!IsPlaying) return;
        Lose(gameOverPanel);
        SetResult("兔子追上来了！", Art.Emoji("rabbit"));
        currentRabbit.LeapOnto(currentTurtle.Node);
    }

    /// <summary>Handles going back during a race. Opens the result page, from which going back leads to the start page.</summary>
    protected override void GoBack()
    {
        SetResult("比赛结束", Art.Emoji("chequered-flag"));
        End(gameOverPanel, after: 0);
    }

    void SetResult(string title, Art picture)
    {
        gameOverTitle.Text = title;
        gameOverPicture.Art = picture;
    }
}

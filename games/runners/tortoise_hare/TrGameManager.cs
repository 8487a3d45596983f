namespace Whale.Runners.TortoiseHare;

/// <summary>
/// A race lasts until the hare catches the tortoise. Only the eye that the child trains sees the animals and the obstacles.
/// </summary>
public sealed class TrGameManager : Game
{
    const int MaxHits = 2;

    /// <summary>Fraction of the full speed at the start and after a collision.</summary>
    const float FirstPace = 0.5f;

    /// <summary>Seconds from the start, or from the last collision, until the race reaches its full speed.</summary>
    const float WarmUpSeconds = 60;

    /// <summary>Seconds without praise after a collision, so that the child doesn't feel praised for it.</summary>
    const float Silence = 1;

    public Node startPanel, gameOverPanel;
    public Label scoreText, gameOverTitle;
    public Picture gameOverPicture;
    public TrTurtle currentTurtle;
    public TrRabbit currentRabbit;
    public TrObstacleSpawner obstacleSpawner;
    public TrBackgroundScroller background;

    int score, hitCount;
    double lastHit, gentleStart;

    /// <summary>Game time that passes in this frame, in seconds. The race starts in slow motion and speeds up gradually.</summary>
    public float Stride => IsPlaying ? Time.Delta * float.Lerp(FirstPace, 1, MathF.Min(1, (float)(Time.Now - gentleStart) / WarmUpSeconds)) : 0;

    public void SetTheme(Eye eye)
    {
        currentTurtle.SeenBy(eye);
        currentRabbit.SeenBy(eye);
        (obstacleSpawner.eye, background.trainedEye) = (eye, eye);
        startPanel.Open();
    }

    protected override void ResetRound()
    {
        (score, hitCount) = (0, 0);
        scoreText.SetText("Score: 0");
        obstacleSpawner.Clear();
        ShowRunners(false);
    }

    protected override void Begin()
    {
        gentleStart = Time.Now;
        ShowRunners(true);
        currentTurtle.ResetTurtle();
        currentRabbit.ResetRabbit();
    }

    /// <summary>Ends the race before the child leaves.</summary>
    protected override void GoBack()
    {
        ShowResult("比赛结束", Art.Emoji("chequered-flag"));
        End(gameOverPanel, after: 0);
    }

    public void AddScore()
    {
        scoreText.SetText($"Score: {++score}");
        if (hitCount > 0 && Time.Now < lastHit + Silence) return;
        Sound.Play(Sounds.Coin);
        currentTurtle.ShowFloatingText("+1", new Color(1, 1, 0));
    }

    public void OnTurtleHitObstacle()
    {
        if (!IsPlaying) return;
        gentleStart = lastHit = Time.Now;
        currentTurtle.picture.MarkWrong(Sounds.Hit);
        ShakeScreen();
        currentTurtle.StartBlinking();
        currentRabbit.StartCatchup();
        if (++hitCount > MaxHits) GameOver();
    }

    /// <summary>Ends the race. Everything stays where it is until the next one.</summary>
    public void GameOver()
    {
        if (!IsPlaying) return;
        LoseUnlessRecord(gameOverPanel);
        ShowResult("兔子追上来了！", Art.Emoji("rabbit"));
        currentRabbit.LeapOnto(currentTurtle.Node);
    }

    void ShowResult(string title, Art picture)
    {
        gameOverTitle.Text = title;
        gameOverPicture.Art = picture;
    }

    void ShowRunners(bool areShown) => currentTurtle.Node.IsActive = currentRabbit.Node.IsActive = areShown;
}

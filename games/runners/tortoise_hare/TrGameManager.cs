namespace Whale.Runners.TortoiseHare;

/// <summary>A race lasts until the hare has caught the tortoise. All that runs and lies in the way is shown to the trained eye alone.</summary>
public sealed class TrGameManager : Game
{
    const int MostHits = 2;

    /// <summary>How fast the race begins, and goes on after a hit, and after how many seconds it is at its full speed.</summary>
    const float FirstPace = 0.5f;

    const float WarmUpSeconds = 60;

    /// <summary>Seconds after a hit in which points are counted without a word: they would look like a reward for it.</summary>
    const float Silence = 1;

    public Node startPanel, gameOverPanel;
    public Label scoreText;
    public TrTurtle currentTurtle;
    public TrRabbit currentRabbit;
    public TrObstacleSpawner obstacleSpawner;
    public TrBackgroundScroller background;

    int score, hitCount;
    double lastHit, gentleStart;

    /// <summary>Seconds by which the race goes on in this frame: fewer than pass, as long as the child is still finding its way.</summary>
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

    /// <summary>Who has had enough sees how it ended.</summary>
    protected override void GoBack() => End(gameOverPanel, after: 0);

    public void AddScore()
    {
        scoreText.SetText($"Score: {++score}");
        if (hitCount > 0 && Time.Now < lastHit + Silence) return;
        Sound.Play(Sounds.Coin);
        currentTurtle.Say("+1", new Color(1, 1, 0));
    }

    public void OnTurtleHitObstacle()
    {
        if (!IsPlaying) return;
        gentleStart = lastHit = Time.Now;
        currentTurtle.picture.Refuse(Sounds.Hit); // Not what else belongs to it: that may be in another lane.
        ShakeScreen();
        currentTurtle.StartBlinking();
        currentRabbit.StartCatchup();
        if (++hitCount > MostHits) GameOver();
    }

    /// <summary>All stays where it is until the next race.</summary>
    public void GameOver()
    {
        if (LoseUnlessRecord(gameOverPanel)) currentRabbit.LeapOnto(currentTurtle.Node);
    }

    void ShowRunners(bool areShown) => currentTurtle.Node.IsActive = currentRabbit.Node.IsActive = areShown;
}

namespace Whale.TapGames.BallGap;

/// <summary>Provides one ball after another, and counts the goals.</summary>
public sealed class FoGameManager : Game
{
    /// <summary>Seconds between a goal or a miss and the next ball.</summary>
    const float SecondsToNextBall = 1.5f;

    /// <summary>The result of each shot is shown for this many seconds.</summary>
    const float ImageSeconds = 1;

    const int GoalsPerConfetti = 5;

    /// <summary>Speed of the caterpillars, in units per second.</summary>
    public float obstacleSpeed = 2;

    /// <summary>Largest distance that a caterpillar moves up or down from its initial position, in units.</summary>
    public float obstacleMovementRange = 2;

    public FoBall ball;
    public Node obstacles, goal;

    /// <summary>Banners with a short text, not pictures. Each is shown for a moment after a goal or after a miss.</summary>
    public Node successImage, failImage;

    public Button shootButton;
    public Label scoreText;

    /// <summary>Number of goals. <see cref="FoObstacle"/> reads it, because each goal makes the caterpillars a little longer.</summary>
    public int score { get; private set; }

    protected override void OnCreate()
    {
        shootButton.OnPress(ShootBall);
        ball.Arrived.Add(HandleCollision);
    }

    protected override void ResetRound()
    {
        HideImages();
        obstacles.Hide();
        ball.Node.Hide();
        SetScore(0);
    }

    protected override void Begin()
    {
        obstacles.Show();
        ball.Node.Show();
        ball.ResetBallState();
    }

    /// <summary>Shoots the ball when the player taps anywhere on the field.</summary>
    protected override void OnUpdate()
    {
        if (World.Pointer.WasTapped) ShootBall();
        shootButton.IsInteractable = !ball.isShot;
    }

    void ShootBall()
    {
        if (!IsPlaying || ball.isShot) return;
        ball.Shoot();
        Sound.Play(Sounds.Kick);
    }

    /// <summary>Ends a shot that has reached the goal or hit a caterpillar, and prepares the next one.</summary>
    void HandleCollision(bool isGoal)
    {
        if (isGoal) HandleGoal();
        else HandleObstacleHit();
        After(ImageSeconds, HideImages);
        After(SecondsToNextBall, ball.ResetBallState);
    }

    void HandleGoal()
    {
        SetScore(score + 1);
        scoreText.PunchScale();
        ShowImage(successImage);
        goal.Shake(0.3f);
        ball.ShowBurst();
        Sound.Play(Sounds.Net);
        Sound.Play(Sounds.Right);
        if (score % GoalsPerConfetti == 0) Celebrate();
    }

    void HandleObstacleHit()
    {
        ShowImage(failImage);
        foreach (var obstacle in obstacles.GetAllInChildren<FoObstacle>()) obstacle.Laugh();
        const int lowPitch = 2;
        Sound.Play(Sounds.Bounce(lowPitch));
    }

    static void ShowImage(Node image)
    {
        image.Show();
        image.UniformScale = 0.4f;
        image.ScaleTo(1, 0.25f).Ease(Ease.OutBack);
    }

    void HideImages()
    {
        successImage.Hide();
        failImage.Hide();
    }

    void SetScore(int newScore)
    {
        score = newScore;
        scoreText.Text = $"分数: {score}";
    }
}

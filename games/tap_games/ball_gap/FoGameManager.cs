namespace Whale.TapGames.BallGap;

/// <summary>One ball after another, and the score counts the goals.</summary>
public sealed class FoGameManager : Component
{
    /// <summary>Seconds until the next ball lies ready, and those in which is read how the last one went.</summary>
    const float NextBall = 1.5f, ImageSeconds = 1;

    /// <summary>After so many goals there is a little feast.</summary>
    const int Feast = 5;

    /// <summary>After the first feast a ball lies so far above or below the middle, where the way is free for a shorter time.</summary>
    const float Spread = 0.8f;

    public FoBall ball;
    public Node obstacles, goal;
    public Node startPanel, gamePanel, successImage, failImage;
    public Button startButton, shootButton;
    public Label scoreText;

    public int score { get; private set; }

    protected override void OnStart()
    {
        startButton.OnClick(StartGame);
        shootButton.OnPress(ShootBall);
        ball.Arrived.Add(HandleCollision);
        CleanupGameSession();
    }

    void StartGame()
    {
        gamePanel.Open(back: GoBack);
        obstacles.Show();
        ball.Node.Show();
        ShowScore(0);
        SpawnNewBall();
    }

    void GoBack()
    {
        CleanupGameSession();
        startPanel.Open();
    }

    void CleanupGameSession()
    {
        CancelAll();
        HideImages();
        obstacles.Hide();
        ball.Node.Hide();
    }

    void SpawnNewBall()
    {
        ball.spawnPoint.Y = score < Feast ? 0 : Random.Range(-Spread, Spread);
        ball.ResetBallState();
    }

    void ShootBall()
    {
        if (ball.isShot) return;
        ball.Shoot();
        Sound.Play(Sounds.Kick);
    }

    void HandleCollision(bool isGoal)
    {
        if (isGoal) HandleGoal();
        else HandleObstacleHit();
        After(ImageSeconds, HideImages);
        After(NextBall, SpawnNewBall);
    }

    void HandleGoal()
    {
        ShowScore(score + 1);
        scoreText.Pop();
        ShowImage(successImage);
        goal.Shake(0.3f);
        ball.Burst();
        Sound.Play(Sounds.Net);
        Sound.Play(Sounds.Right);
        if (score % Feast == 0) Celebrate();
    }

    void HandleObstacleHit()
    {
        ShowImage(failImage);
        foreach (var obstacle in obstacles.GetAll<FoObstacle>()) obstacle.Laugh();
        Sound.Play(Sounds.Bounce(2));
    }

    static void ShowImage(Node image)
    {
        image.Show();
        image.Zoom = 0.4f;
        image.ScaleTo(1, 0.25f).Ease(Ease.OutBack);
    }

    void HideImages()
    {
        successImage.Hide();
        failImage.Hide();
    }

    void ShowScore(int goals) => scoreText.Text = $"分数: {score = goals}";
}

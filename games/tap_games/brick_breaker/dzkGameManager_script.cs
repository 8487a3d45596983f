namespace Whale.TapGames.BrickBreaker;

/// <summary>Plays one brick picture after another, until a ball is lost.</summary>
public sealed class dzkGameManager_script : Game
{
    public Node gameOverPanel;
    public Label resultText;

    public dzkBrickLayout brickLayout;
    public dzkGameOverDetector_script bottom;
    public Template ballPrefab;
    public dzkPaddle_script paddle;
    public Vector3 ballStartPosition, paddleStartPosition;

    Node? currentBall;
    int hits, points;

    protected override void OnCreate() => bottom.Lost.Add(LoseBall);

    protected override void ResetRound()
    {
        brickLayout.ClearAllBricks();
        if (currentBall) currentBall.Destroy();
    }

    protected override void Begin() => BeginPicture();

    void BeginPicture()
    {
        hits = points = 0;
        brickLayout.GenerateRandomLayout();
        ResetBall();
    }

    /// <summary>Puts the paddle in the middle, with a new ball on it that waits for a touch.</summary>
    void ResetBall()
    {
        if (currentBall) currentBall.Destroy();
        paddle.Node.Position = paddleStartPosition;
        currentBall = ballPrefab.Instantiate(paddle.look, ballStartPosition - paddleStartPosition);
        currentBall.Tag = "Pin";
        var ball = currentBall.Get<dzkBall_script>()!;
        ball.totalScore = points;
        ball.BrickHit.Add(() => points = ball.totalScore);
        ball.BrickHit.Add(CheckWinCondition);
    }

    protected override void OnUpdate() => ShowGuideHand(paddle.look.GetInChildren<dzkBall_script>() ? paddle : null);

    /// <summary>Starts the next picture if no brick is left.</summary>
    void CheckWinCondition()
    {
        hits++;
        if (brickLayout.GetActiveBrickCount() > 0) return;
        Sound.Play(Sounds.Win);
        Celebrate();
        BeginPicture();
    }

    /// <summary>Ends the round. The result page shows where the ball was lost and how many bricks are left.</summary>
    void LoseBall()
    {
        resultText.Text = $"你打掉了 {hits} 块砖，还剩 {brickLayout.GetActiveBrickCount()} 块！";
        LoseUnlessRecord(gameOverPanel, victim: currentBall);
    }
}

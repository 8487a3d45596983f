namespace Whale.TapGames.BrickBreaker;

/// <summary>Plays one brick picture after another, until a ball is lost.</summary>
public sealed class dzkGameManager_script : Game
{
    /// <summary>The guide hand lets go of the paddle when the falling ball is at most this many units above it.</summary>
    const float LandingHeight = 1;

    /// <summary>A ball that flies sideways at least this fast would miss a resting paddle. In units per second.</summary>
    const float MinSidewaysSpeed = 1;

    public Node gameOverPanel;
    public Label resultText;

    public dzkBrickLayout brickLayout;
    public dzkGameOverDetector_script bottom;
    public Template ballPrefab;
    public dzkPaddle_script paddle;
    public Vector3 ballStartPosition, paddleStartPosition;

    Node? currentBall;

    /// <summary>The position that the guide hand touches: at the height of the paddle, and always below the ball.</summary>
    Node handTarget = null!;

    /// <summary>
    /// Number of bricks that the ball has hit in the current picture, for the result page. The ball itself counts the points, which are
    /// shown during the game.
    /// </summary>
    int hitCount;

    protected override void OnCreate()
    {
        bottom.Lost.Add(LoseBall);
        handTarget = Node.AddChild("Hand target");
    }

    protected override void ResetRound()
    {
        brickLayout.ClearAllBricks();
        if (currentBall) currentBall.Destroy();
    }

    protected override void Begin() => BeginPicture();

    /// <param name="level">Number of the brick picture, from 1.</param>
    protected override void SwitchLevel(int level)
    {
        if (level > brickLayout.layoutNames.Length) return;
        Play();
        brickLayout.GenerateLayoutByIndex(level - 1);
    }

    void BeginPicture()
    {
        hitCount = 0;
        brickLayout.GenerateRandomLayout();
        ResetBall();
    }

    /// <summary>
    /// Puts the paddle in the middle, with a new ball on it that flies off at once. The points begin again at 0, even after a finished
    /// picture.
    /// </summary>
    void ResetBall()
    {
        if (currentBall) currentBall.Destroy();
        paddle.ResetPosition(paddleStartPosition);
        currentBall = ballPrefab.Instantiate(paddle.look, ballStartPosition - paddleStartPosition);
        currentBall.Tag = dzkGameOverDetector_script.BallTag;
        var ball = currentBall.Get<dzkBall_script>()!;
        // A new ball has no points yet. Setting them also updates the counter, which may still show those of the previous ball.
        ball.totalScore = 0;
        ball.BrickHit.Add(CountHit);
    }

    /// <summary>Shows how to keep the paddle below the ball.</summary>
    protected override void OnUpdate()
    {
        if (!currentBall) return;
        var ballPosition = currentBall.Position2D;
        var paddleY = paddle.Node.Position2D.Y;
        var ballVelocity = currentBall.Get<Body2D>()!.Velocity;
        var isLanding = ballVelocity.Y < 0 && ballPosition.Y - paddleY < LandingHeight;
        var hadToMovePaddle = MathF.Abs(ballVelocity.X) >= MinSidewaysSpeed;
        // The hand counts as followed only when it disappears, so it disappears for a moment at each catch that needed a move.
        if (isLanding && hadToMovePaddle) return;

        handTarget.Position2D = new(ballPosition.X, paddleY);
        ShowGuideHand(handTarget, HandGesture.Hold);
    }

    void CountHit()
    {
        hitCount++;
        CheckWinCondition();
    }

    /// <summary>Starts the next picture if no brick is left.</summary>
    void CheckWinCondition()
    {
        if (brickLayout.GetActiveBrickCount() > 0) return;
        Sound.Play(Sounds.Win);
        Celebrate();
        BeginPicture();
    }

    /// <summary>Ends the round. The result page shows where the ball was lost and how many bricks are left.</summary>
    void LoseBall()
    {
        resultText.Text = $"你打掉了 {hitCount} 块砖，还剩 {brickLayout.GetActiveBrickCount()} 块！";
        Lose(gameOverPanel, closeUpOf: currentBall);
    }
}

namespace Whale.TapGames.BrickBreaker;

/// <summary>Plays one brick picture after another, until a ball is lost.</summary>
public sealed class dzkGameManager_script : Game
{
    /// <summary>The guide hand lets go of the paddle when the falling ball is at most this many units above it.</summary>
    const float LandingHeight = 1;

    /// <summary>A ball that flies sideways at least this fast would miss a resting paddle. In units per second.</summary>
    const float MinSidewaysSpeed = 1;

    /// <summary>
    /// A ball that rises or falls more slowly than this flies almost sideways, so nobody can tell where it will land. In units per second.
    /// </summary>
    const float MinVerticalSpeed = 1;

    /// <summary>
    /// Speed at which the guide hand moves to the landing point, as a fraction of the remaining distance per second. At a higher speed, the
    /// hand would jump with each brick that the ball hits.
    /// </summary>
    const float HandFollowRate = 10;

    public Node gameOverPanel;
    public Label resultText;

    public dzkBrickLayout brickLayout;
    public dzkGameOverDetector_script bottom;
    public Template ballPrefab;
    public dzkPaddle_script paddle;
    public Vector3 ballStartPosition, paddleStartPosition;

    /// <summary>Horizontal position of the ball when it touches the right wall. The middle of the court is at 0.</summary>
    public float maxBallX;

    Node? currentBall;

    /// <summary>The position that the guide hand touches: at the height of the paddle, where the ball will land.</summary>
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

    /// <summary>Shows where the paddle will catch the ball.</summary>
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

        var goalX = LandingX(ballPosition, ballVelocity);
        var handX = float.Lerp(handTarget.Position2D.X, goalX, Smoothing.Fraction(HandFollowRate, Time.Delta));
        handTarget.Position2D = new(handX, paddleY);
        ShowGuideHand(handTarget, HandGesture.Hold);
    }

    /// <summary>
    /// Returns the horizontal position at which a falling ball will reach the top of the paddle. A rising ball is treated as if it turned
    /// back down now, so that a slow child moves the paddle to the right side in time.
    /// </summary>
    float LandingX(Vector2 ballPosition, Vector2 ballVelocity)
    {
        var verticalSpeed = MathF.Abs(ballVelocity.Y);
        if (verticalSpeed < MinVerticalSpeed) return ballPosition.X;
        var distanceToPaddle = ballPosition.Y - ballStartPosition.Y; // A new ball lies on the paddle.
        var secondsToLanding = distanceToPaddle / verticalSpeed;
        var xWithoutWalls = ballPosition.X + ballVelocity.X * secondsToLanding;
        // The side walls reflect the ball, so its path repeats after it has crossed the court twice.
        var distanceFromRightWall = MathF.Abs(MathF.IEEERemainder(xWithoutWalls - maxBallX, 4 * maxBallX));
        return maxBallX - distanceFromRightWall;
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

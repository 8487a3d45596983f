namespace Whale.Runners.ColourBall;

/// <summary>Rolls the player's ball faster and faster, until it hits a ball of another colour.</summary>
public sealed class JsGameManager : Game
{
    /// <summary>While the child is learning to swipe, the player's ball stops at this distance from a ball of the same colour.</summary>
    const float WaitingDistance = 9;

    /// <summary>Length of the swipe that the guide hand shows, in points.</summary>
    const float SwipeLength = 260;

    /// <summary>
    /// Size of the close-up on the result page, in points. It shows the row of balls with which the player's ball collided.
    /// </summary>
    static readonly Vector2 RowViewSize = new(900, 420);

    // Speed of the player's ball, in units per second. A slow ball is beside each row for longer, so it can hit a second ball when the child
    // swipes early for the next row. For a slower run, also lower JsPlayerController.horizontalSpeed by the same factor.
    public float initialSpeed = 10;
    public float maxSpeed = 30;

    /// <summary>Acceleration in units per second squared.</summary>
    public float speedIncreaseRate = 0.1f;

    /// <summary>Seconds for which the <see cref="comboText"/> is visible after each hit.</summary>
    public float comboDisplayDuration = 1;

    // Colours of balls and gates. Colour-blind children can tell these three apart. At the start of a run, the player's ball is blue.
    public Color greenColor = Color.Hex("#35D04F");
    public Color blueColor = Color.Hex("#2979FF");
    public Color purpleColor = Color.Hex("#800080");

    public JsPlayerController playerController;
    public JsTrackGenerator trackGenerator;
    public Node gameOverPanel;
    public Label distanceText, comboText, finalDistanceText;

    /// <summary>Colours of the balls on the track. Each row has one ball of each.</summary>
    public Color[] Colors => [greenColor, blueColor, purpleColor];

    public float currentSpeed { get; private set; }

    /// <summary>Distance that the ball has rolled in the current run.</summary>
    public float distance { get; private set; }

    /// <summary>Distance that the ball rolls in this frame.</summary>
    public float FrameDistance { get; private set; }

    /// <summary>Despite its name, this multiplies no score. It is the number of matching balls hit in the current run, plus one.</summary>
    public int scoreMultiplier { get; private set; }

    protected override bool ResumesWithBackKey => true;

    protected override void ResetRound()
    {
        scoreMultiplier = 1;
        distance = 0;
        currentSpeed = initialSpeed;
        foreach (var effect in World.FindAll<Burst3D>()) effect.Node.Destroy();
        HideCombo();
        playerController.ResetPlayer();
        trackGenerator.ResetTrack();
    }

    protected override void Begin() { } // the ball rolls in OnUpdate while a round is running

    protected override void OnUpdate()
    {
        if (IsPlaying) Roll();
        var text = $"{distance:0}m";
        distanceText.Text = text;
        finalDistanceText.Text = text;
    }

    void Roll()
    {
        var matchingBallNearby = trackGenerator.NextBall(playerController.currentColor, WaitingDistance);
        var swipeDirection = playerController.SwipeDirectionTo(matchingBallNearby);
        var needsSwipe = swipeDirection != 0;
        if (needsSwipe) ShowGuideHand(playerController, drag: new(swipeDirection * SwipeLength, 0));
        var waitsForSwipe = needsSwipe && IsGuided;
        if (waitsForSwipe)
        {
            FrameDistance = 0;
            return;
        }

        FrameDistance = currentSpeed * Time.Delta;
        distance += FrameDistance;
        currentSpeed = MathF.Min(currentSpeed + speedIncreaseRate * Time.Delta, maxSpeed);
    }

    /// <summary>Counts a matching ball that was hit, and shows the new number.</summary>
    public void IncreaseScoreMultiplier()
    {
        var hitsBefore = scoreMultiplier - 1;
        var pitch = hitsBefore % 10 + 1; // rises for ten hits, then starts again
        Sound.Play(Sounds.Combo(pitch));

        scoreMultiplier++;
        comboText.Text = $"x{scoreMultiplier}";
        HideCombo(); // so that the text grows from nothing, even if it is still visible after the previous hit
        var growing = comboText.ScaleTo(1, 0.2f);
        var shrinking = comboText.ScaleTo(0, 0.1f).Delay(comboDisplayDuration);
        growing.ThenStart(shrinking); // shrinking waits until then
    }

    void HideCombo()
    {
        comboText.StopTweens();
        comboText.Node.UniformScale = 0;
    }

    /// <param name="wrongBall">The ball of another colour that the player's ball has hit.</param>
    public void GameOver(JsTargetBall wrongBall)
    {
        ShakeScreen();
        var rowCenter = wrongBall.Node.Parent!.AddChild("Middle of the row");
        rowCenter.LocalPosition = wrongBall.Node.LocalPosition with { X = 0 };
        Lose(gameOverPanel, closeUpOf: rowCenter, closeUpSize: RowViewSize);
    }

    /// <summary>Pauses the run when the window loses focus.</summary>
    protected override void OnFocus(bool focused)
    {
        if (!focused) Pause();
    }
}

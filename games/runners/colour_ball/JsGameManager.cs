namespace Whale.Runners.ColourBall;

/// <summary>In this game, a ball rolls faster and faster until it hits a ball of another colour.</summary>
public sealed class JsGameManager : Game
{
    public const float initialSpeed = 10, maxSpeed = 30;

    /// <summary>Acceleration in units per second squared.</summary>
    const float speedIncreaseRate = 0.1f;

    const float comboDisplayDuration = 1;

    /// <summary>While the child is learning to swipe, the player's ball stops at this distance from a ball of the same colour.</summary>
    const float Waiting = 9;

    /// <summary>Length of the swipe that the guide hand shows, in points.</summary>
    const float SwipeLength = 260;

    /// <summary>
    /// Size of the close-up on the result page, in points. It shows the row of balls with which the player's ball collided.
    /// </summary>
    static readonly Vector2 RowViewSize = new(900, 420);

    public JsPlayerController playerController;
    public JsTrackGenerator trackGenerator;
    public Node gameOverPanel;
    public Label distanceText, comboText, finalDistanceText;

    public float currentSpeed { get; private set; }
    public float distance { get; private set; }

    /// <summary>Distance that the ball rolls in this frame.</summary>
    public float Step { get; private set; }

    /// <summary>Number of matching balls hit in the current run, plus one.</summary>
    public int scoreMultiplier { get; private set; }

    protected override void ResetRound()
    {
        (scoreMultiplier, distance, currentSpeed) = (1, 0, initialSpeed);
        foreach (var effect in World.FindAll<Burst3D>()) effect.Node.Destroy();
        comboText.StopTweens();
        comboText.Node.UniformScale = 0;
        playerController.ResetPlayer();
        trackGenerator.ResetTrack();
    }

    protected override void Begin() { }

    protected override void OnUpdate()
    {
        if (IsPlaying)
        {
            var direction = playerController.SwipeTowards(trackGenerator.NextBall(playerController.currentColor, Waiting));
            Step = ShowGuideHand(direction == 0 ? null : playerController, drag: new(direction * SwipeLength, 0)) ? 0 : currentSpeed * Time.Delta;
            distance += Step;
            if (Step > 0) currentSpeed = MathF.Min(currentSpeed + speedIncreaseRate * Time.Delta, maxSpeed);
        }
        distanceText.Text = finalDistanceText.Text = $"{distance:0}m";
    }

    public void IncreaseScoreMultiplier()
    {
        Sound.Play(Sounds.Combo((scoreMultiplier - 1) % 10 + 1));
        comboText.Text = $"x{++scoreMultiplier}";
        comboText.StopTweens();
        comboText.Node.UniformScale = 0;
        comboText.ScaleTo(1, 0.2f).Then(comboText.ScaleTo(0, 0.1f).Delay(comboDisplayDuration));
    }

    /// <param name="hit">The ball of another colour that the player's ball has hit.</param>
    public void GameOver(JsTargetBall hit)
    {
        ShakeScreen();
        var row = hit.Node.Parent!.AddChild("Middle of the row");
        row.LocalPosition = hit.Node.LocalPosition with { X = 0 };
        LoseUnlessRecord(gameOverPanel, victim: row, viewSize: RowViewSize);
    }

    /// <summary>Pauses the run when the window loses focus.</summary>
    protected override void OnFocus(bool focused)
    {
        if (!focused) Pause();
    }
}

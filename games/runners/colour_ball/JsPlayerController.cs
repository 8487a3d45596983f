namespace Whale.Runners.ColourBall;

/// <summary>The player's ball. It rolls by itself, changes lanes with a swipe, and reacts to the balls and gates that it touches.</summary>
public sealed class JsPlayerController : Component
{
    /// <summary>Height of the ball's centre.</summary>
    public const float CenterY = 1;

    /// <summary>
    /// After a collision, the player's ball moves back by this distance twice. First it jumps, so that the screenshot on the result page
    /// shows both balls. Then it rolls.
    /// </summary>
    const float ReboundDistance = 1.4f;

    /// <summary>Smoothing rate of lane changes, per second. A higher value makes the ball change lanes faster.</summary>
    public float horizontalSpeed = 10;

    /// <summary>Seconds for which the ball's trail stays visible at the start of a run.</summary>
    public float minTrailTime = 0.5f;

    public float maxTrailTime = 3;

    /// <summary>Each ball of the same colour makes the trail stay visible for this many seconds longer.</summary>
    public float trailGrowthRate = 0.02f;

    public JsGameManager game;
    public Model ballRenderer;
    public Trail trailRenderer;

    /// <summary>Effect that appears where the player's ball hits one of the same colour.</summary>
    public Template hitEffect;

    /// <summary>Index of the lane, counted from the left.</summary>
    public int currentLane { get; private set; }

    public Color currentColor { get; private set; }

    protected override void OnStart() => Node.Add<Swipes>().Swiped.Add(Swipe);

    public void ResetPlayer()
    {
        Node.StopTweens();
        currentLane = 1;
        Node.Position = new(0, CenterY, 0);
        trailRenderer.Seconds = minTrailTime;
        UpdateBallColor(game.blueColor);
    }

    void UpdateBallColor(Color color)
    {
        currentColor = color;
        ballRenderer.Tint = color;
        trailRenderer.Tint = color;
        trailRenderer.Clear();
    }

    protected override void OnUpdate()
    {
        if (!game.IsPlaying) return;
        var offsetToLane = JsTrackGenerator.lanePositions[currentLane] - Node.Position.X;
        var sidewaysStep = offsetToLane * Smoothing.Fraction(horizontalSpeed, Time.Delta);
        Node.Position += new Vector3(sidewaysStep, 0, game.FrameDistance);
    }

    /// <summary>
    /// Returns the direction of the swipe that leads to a ball: -1 for left, 1 for right, or 0 if there is no ball or no swipe is needed.
    /// </summary>
    public int SwipeDirectionTo(JsTargetBall? ball)
    {
        if (!ball) return 0;
        return MathF.Sign(ball.Node.Position.X - JsTrackGenerator.lanePositions[currentLane]);
    }

    void Swipe(Vector2 direction)
    {
        if (!game.IsPlaying) return;
        var lastLane = JsTrackGenerator.lanePositions.Length - 1;
        currentLane = Math.Clamp(currentLane + MathF.Sign(direction.X), 0, lastLane);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!game.IsPlaying) return;
        if (contact.OtherNode.Get<JsTargetBall>() is { } ball) Hit(ball);
        if (contact.OtherNode.Get<JsPlatform>() is { } gate) Pass(gate);
    }

    void Hit(JsTargetBall ball)
    {
        if (ball.ballColor == currentColor) Take(ball);
        else Collide(ball);
    }

    void Take(JsTargetBall ball)
    {
        hitEffect.Instantiate(World.SceneRoot, ball.Node.Position);
        ShowPieces(ball.ballColor);
        ball.Node.Destroy();
        trailRenderer.Seconds = MathF.Min(trailRenderer.Seconds + trailGrowthRate, maxTrailTime);
        game.IncreaseScoreMultiplier();
    }

    void Collide(JsTargetBall ball)
    {
        ball.MarkWrong();
        Node.Position -= Vector3.UnitZ * ReboundDistance;
        game.GameOver(ball); // requests the screenshot
        var finalPosition = Node.Position - Vector3.UnitZ * ReboundDistance;
        Node.MoveToLocal3D(finalPosition, seconds: 0.5f).Ease(Ease.Out);
    }

    void Pass(JsPlatform gate)
    {
        UpdateBallColor(gate.platformColor);
        ShowPieces(gate.platformColor);
        Sound.Play(Sounds.Whoosh);
    }

    /// <summary>Shows a burst of small pieces. They fly along with the ball, so that they stay in view.</summary>
    void ShowPieces(Color color)
    {
        var pieces = World.SceneRoot.AddChild("Pieces");
        pieces.Position = Node.Position;
        pieces.Add(new Burst3D { Tint = color, Velocity = Vector3.UnitZ * game.currentSpeed * 0.8f });
        pieces.DestroyAfter(Burst3D.Seconds);
    }
}

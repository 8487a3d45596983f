namespace Whale.Runners.ColourBall;

/// <summary>The ball: it runs ahead by itself, changes lanes with a swipe, and takes or breaks what it touches.</summary>
public sealed class JsPlayerController : Component
{
    public float horizontalSpeed = 10;
    public float laneWidth = 3;
    public int numLanes = 3;
    public float ballRadius = 0.5f;
    public float heightOffset = 0.5f;

    public Model ballRenderer;
    public Trail trailRenderer;
    public float minTrailTime = 0.5f;
    public float maxTrailTime = 3;
    public float trailGrowthRate = 0.02f;

    /// <summary>Shown where a target ball is hit. It goes by itself.</summary>
    public Template hitEffect;

    Color initialColor;
    float forwardSpeed;
    int lastHitBallGroupId = -1;
    bool isMoving;

    /// <summary>From the left, counted from 0.</summary>
    public int currentLane { get; private set; }

    public Color currentColor { get; private set; }

    float LaneX => laneWidth * (currentLane - numLanes / 2);

    protected override void OnStart()
    {
        if (JsGameManager.Instance is { } game) initialColor = game.blueColor;
        UpdateBallColor(initialColor);
        trailRenderer.Seconds = minTrailTime;
        ResetToStartPosition();
        Node.Add<Swipes>().Swiped.Add(Swipe);
    }

    public void StartMoving() => isMoving = true;

    public void StopMoving() => isMoving = false;

    public void UpdateSpeed(float speed) => forwardSpeed = speed;

    public void ResetPlayer()
    {
        StopMoving();
        ResetToStartPosition();
        Node.Show();
        UpdateBallColor(initialColor);
        trailRenderer.Seconds = minTrailTime;
    }

    public void ResetToStartPosition()
    {
        currentLane = numLanes / 2;
        Node.Position = new(LaneX, ballRadius + heightOffset, 0);
        ClearTrailHistory();
    }

    public void MoveLeft() => currentLane = Math.Max(currentLane - 1, 0);

    public void MoveRight() => currentLane = Math.Min(currentLane + 1, numLanes - 1);

    public void UpdateBallColor(Color color)
    {
        currentColor = color;
        ballRenderer.Tint = color;
        trailRenderer.Tint = color;
        ClearTrailHistory();
    }

    public void IncreaseTrailLength()
    {
        trailRenderer.Seconds = MathF.Min(trailRenderer.Seconds + trailGrowthRate, maxTrailTime);
    }

    public void ClearTrailHistory()
    {
        trailRenderer.Clear();
    }

    protected override void OnUpdate()
    {
        if (!isMoving) return;
        var place = Node.Position;
        place.X += (LaneX - place.X) * Math.Clamp(Time.Delta * horizontalSpeed, 0, 1);
        Node.Position = new(place.X, ballRadius + heightOffset, place.Z + forwardSpeed * Time.Delta);
    }

    void Swipe(Vector2 way)
    {
        if (!isMoving) return;
        if (way.X < 0) MoveLeft();
        if (way.X > 0) MoveRight();
    }

    protected override void OnTouch(Contact contact)
    {
        if (!isMoving) return;
        if (contact.Node.Tag == "zhangai" && contact.Node.Get<JsTargetBall>() is { } ball) Hit(ball);
        if (contact.Node.Tag == "qiang" && contact.Node.Get<JsPlatform>() is { } gate) Pass(gate);
    }

    void Hit(JsTargetBall ball)
    {
        var game = JsGameManager.Instance;
        if (!IsSame(ball.ballColor, currentColor))
        {
            ShakeScreen();
            hitEffect.Make(World.SceneRoot, Node.Position);
            Node.Hide();
            if (game) game.GameOver();
            return;
        }
        hitEffect.Make(World.SceneRoot, ball.Node.Position);
        if (JsAudioManager.Instance is { } audio) audio.PlayBallCollisionSound();
        if (game && ball.ballGroupId != lastHitBallGroupId) game.IncreaseScoreMultiplier();
        lastHitBallGroupId = ball.ballGroupId;
        IncreaseTrailLength();
        ball.DestroyBall();
    }

    void Pass(JsPlatform gate)
    {
        if (JsAudioManager.Instance is { } audio) audio.PlayPlatformCollisionSound();
        UpdateBallColor(gate.platformColor);
        gate.TriggerColorChangeEffect(Node.Position);
    }

    static bool IsSame(Color a, Color b) =>
        Vector4.DistanceSquared(new(a.R, a.G, a.B, a.A), new(b.R, b.G, b.B, b.A)) < 1e-10f;
}

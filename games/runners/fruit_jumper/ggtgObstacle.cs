namespace Whale.Runners.FruitJumper;

/// <summary>A spiked ball that flies straight across the screen. It is worth a point once it has passed the fruit.</summary>
public sealed class ggtgObstacle : Component
{
    /// <summary>
    /// Until the child has this many points, each low ball waits for the fruit to jump. Otherwise, the youngest children would often lose
    /// within ten seconds.
    /// </summary>
    const int PointsWithWaiting = 5;

    /// <summary>A simple jump is enough for balls below this height. The guide hand appears only for them.</summary>
    const float MaxLowY = -1.1f;

    /// <summary>The child gets a point once the ball is this far past the fruit.</summary>
    public float minPassDistance = 1;

    /// <summary>Degrees per second.</summary>
    public float rotationSpeed = 180;

    public ggtgGameManager game;

    // The spawner sets these two: the speed in units per second, and the direction, which is 1 to the right or -1 to the left.
    public float moveSpeed;
    public float moveDirection;

    /// <summary>The ball waits for the fruit to jump for up to this many more seconds.</summary>
    float patienceSeconds = 5;

    bool hasScored;

    /// <summary>Whether the ball is waiting for the fruit to jump.</summary>
    public bool IsWaiting { get; private set; }

    /// <summary>Distance to the fruit in the direction in which the ball flies. Negative once the ball has passed the fruit.</summary>
    float OffsetToFruit => (game.currentFruit!.Node.Position2D.X - Node.Position2D.X) * moveDirection;

    /// <summary>Distance from which the ball reaches the fruit when a simple jump is at its highest.</summary>
    float WaitDistance => moveSpeed * game.currentFruit!.SecondsToPeak;

    /// <summary>Whether the fruit has to jump over the ball now, and the ball can still wait for that.</summary>
    bool NeedsJump
    {
        get
        {
            var isLow = Node.Position2D.Y < MaxLowY;
            var isNear = OffsetToFruit > 0 && OffsetToFruit < WaitDistance;
            return isLow && isNear && patienceSeconds > 0;
        }
    }

    protected override void OnStart() => this.OnLeaveView(Node.Destroy);

    protected override void OnUpdate()
    {
        if (!game.IsPlaying) return;
        Node.LocalAngle += rotationSpeed * Time.Delta;
        IsWaiting = false;
        if (NeedsJump)
        {
            WaitForJump();
            LosePatience();
        }
        if (!IsWaiting) Node.Position2D += new Vector2(moveDirection * moveSpeed * Time.Delta, 0);

        var hasPassed = OffsetToFruit < -minPassDistance;
        if (hasPassed && !hasScored) Score();
    }

    /// <summary>Shows when to jump. While the child is learning this, or a run has just started, the ball waits meanwhile.</summary>
    void WaitForJump()
    {
        game.ShowGuideHand(game.currentFruit!);
        IsWaiting = game.IsGuided || game.CurrentScore < PointsWithWaiting;
    }

    /// <summary>Lets the ball fly on once the fruit has jumped, or after some seconds.</summary>
    void LosePatience()
    {
        if (game.currentFruit!.IsTakingOff) patienceSeconds = 0;
        else if (IsWaiting) patienceSeconds -= Time.Delta;
    }

    void Score()
    {
        hasScored = true;
        this.ShowFloatingText("+1");
        game.AddScore(1);
        Sound.Play(Sounds.Pop, volume: 0.6f);
    }
}

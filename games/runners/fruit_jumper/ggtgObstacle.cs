namespace Whale.Runners.FruitJumper;

/// <summary>A spiked ball that flies straight across the screen. It is worth a point once it has passed the fruit.</summary>
public sealed class ggtgObstacle : Component
{
    /// <summary>The child gets a point once the ball is this far past the fruit.</summary>
    const float minPassDistance = 1;

    /// <summary>While the guide hand shows the child how to jump, a ball stops at this distance from the fruit.</summary>
    const float waitDistance = 1.8f;

    /// <summary>A simple jump is enough for balls below this height. The guide hand appears only for them.</summary>
    const float MaxLowY = -1.1f;

    /// <summary>Degrees per second.</summary>
    const float rotationSpeed = 180;

    /// <summary>Units per second.</summary>
    public float moveSpeed;

    /// <summary>1 to the right, or -1 to the left.</summary>
    public float moveDirection;

    public ggtgGameManager game;

    /// <summary>The ball waits for the fruit to jump for up to this many more seconds.</summary>
    float patienceSeconds = 5;

    bool hasScored;

    /// <summary>Whether the ball is waiting for the fruit to jump.</summary>
    public bool IsWaiting { get; private set; }

    /// <summary>Distance to the fruit in the direction in which the ball flies. Negative once the ball has passed the fruit.</summary>
    float OffsetToFruit => (game.currentFruit!.Node.Position2D.X - Node.Position2D.X) * moveDirection;

    protected override void OnStart() => this.OnLeaveView(Node.Destroy);

    protected override void OnUpdate()
    {
        if (!game.IsPlaying) return;
        Node.LocalAngle += rotationSpeed * Time.Delta;
        UpdateWaiting();
        if (!IsWaiting) Node.Position2D += new Vector2(moveDirection * moveSpeed * Time.Delta, 0);

        var hasPassed = OffsetToFruit < -minPassDistance;
        if (hasPassed && !hasScored) Score();
    }

    /// <summary>Lets the guide hand show when to jump. Until the child has learnt it, the ball waits meanwhile.</summary>
    void UpdateWaiting()
    {
        IsWaiting = false;
        var needsJump = Node.Position2D.Y < MaxLowY && OffsetToFruit is > 0 and < waitDistance;
        if (!needsJump || patienceSeconds <= 0) return;

        var fruit = game.currentFruit!;
        game.ShowGuideHand(fruit);
        IsWaiting = game.IsGuided;
        if (fruit.IsTakingOff) patienceSeconds = 0;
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

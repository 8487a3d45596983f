namespace Whale.Runners.FruitJumper;

/// <summary>A spiked ball that flies straight across the screen. It is worth a point once it has passed the fruit.</summary>
public sealed class ggtgObstacle : Component
{
    /// <summary>The child gets a point once the ball is this far past the fruit.</summary>
    const float minPassDistance = 1;

    /// <summary>Early in a run, balls stop at this distance from the fruit until the fruit jumps.</summary>
    const float waitDistance = 2.6f;

    /// <summary>Degrees per second.</summary>
    const float rotationSpeed = 180;

    /// <summary>Units per second.</summary>
    public float moveSpeed;

    /// <summary>1 to the right, or -1 to the left.</summary>
    public float moveDirection;

    /// <summary>The ball waits for the fruit to jump for up to this many more seconds. 0 if the ball doesn't wait.</summary>
    public float patienceSeconds;

    public ggtgGameManager game;

    bool hasScored;

    /// <summary>Whether the ball is waiting for the fruit to jump.</summary>
    public bool IsWaiting => patienceSeconds > 0 && OffsetToFruit < waitDistance;

    /// <summary>Distance to the fruit in the direction in which the ball flies. Negative once the ball has passed the fruit.</summary>
    float OffsetToFruit => (game.currentFruit!.Node.Position2D.X - Node.Position2D.X) * moveDirection;

    protected override void OnStart() => this.OnLeaveView(Node.Destroy);

    protected override void OnUpdate()
    {
        if (!game.IsPlaying) return;
        Node.LocalAngle += rotationSpeed * Time.Delta;
        if (IsWaiting) WaitForJump();
        else Node.Position2D += new Vector2(moveDirection * moveSpeed * Time.Delta, 0);

        var hasPassed = OffsetToFruit < -minPassDistance;
        if (hasPassed && !hasScored) Score();
    }

    void WaitForJump()
    {
        var fruit = game.currentFruit!;
        game.ShowGuideHand(fruit);
        if (fruit.IsTakingOff) patienceSeconds = 0;
        else patienceSeconds -= Time.Delta;
    }

    void Score()
    {
        hasScored = true;
        this.ShowFloatingText("+1");
        game.AddScore(1);
        Sound.Play(Sounds.Pop, volume: 0.6f);
    }
}

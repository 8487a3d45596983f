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

    /// <summary>The ball waits up to this many seconds for the fruit to jump.</summary>
    public float patience;

    public ggtgGameManager game;

    bool hasScored;

    /// <summary>Whether the ball is waiting for the fruit to jump.</summary>
    public bool Waits => patience > 0 && DistanceToFruit < waitDistance;

    /// <summary>Negative once the ball has passed the fruit.</summary>
    float DistanceToFruit => (game.currentFruit!.Node.Position2D.X - Node.Position2D.X) * moveDirection;

    protected override void OnStart() => this.OnLeaveView(Node.Destroy);

    protected override void OnUpdate()
    {
        if (!game.IsPlaying) return;
        Node.LocalAngle += rotationSpeed * Time.Delta;
        if (Waits) WaitForJump();
        else Node.Position2D += new Vector2(moveDirection * moveSpeed * Time.Delta, 0);
        if (!hasScored && DistanceToFruit < -minPassDistance) Score();
    }

    void WaitForJump()
    {
        game.ShowGuideHand(game.currentFruit);
        patience = game.currentFruit!.IsTakingOff ? 0 : patience - Time.Delta;
    }

    void Score()
    {
        hasScored = true;
        this.ShowFloatingText("+1");
        game.AddScore(1);
        Sound.Play(Sounds.Pop, 0.6f);
    }
}

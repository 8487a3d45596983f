namespace Whale.Runners.FruitJumper;

/// <summary>Flies straight across the screen, and is worth a point when it is past the fruit.</summary>
public sealed class ggtgObstacle : Component
{
    /// <summary>From the fruit, before it counts as past.</summary>
    const float minPassDistance = 1;

    /// <summary>From the fruit to where the first balls wait for it to jump.</summary>
    const float waitDistance = 2.6f;

    /// <summary>Degrees a second.</summary>
    const float rotationSpeed = 180;

    /// <summary>Units a second, and 1 to the right or -1 to the left.</summary>
    public float moveSpeed;

    public float moveDirection;

    /// <summary>Seconds for which it would wait.</summary>
    public float patience;

    public ggtgGameManager game;

    bool hasScored;

    /// <summary>Whether it waits for a jump now.</summary>
    public bool Waits => patience > 0 && DistanceToFruit < waitDistance;

    /// <summary>To the fruit, and less than 0 behind it.</summary>
    float DistanceToFruit => (game.currentFruit!.Node.Position2D.X - Node.Position2D.X) * moveDirection;

    protected override void OnStart() => this.OnLeaveView(Node.Destroy);

    protected override void OnUpdate()
    {
        if (!game.IsPlaying) return;
        Node.Angle += rotationSpeed * Time.Delta;
        if (Waits) WaitForJump();
        else Node.Position2D += new Vector2(moveDirection * moveSpeed * Time.Delta, 0);
        if (!hasScored && DistanceToFruit < -minPassDistance) Score();
    }

    void WaitForJump()
    {
        game.Guide(game.currentFruit);
        patience = game.currentFruit!.IsTakingOff ? 0 : patience - Time.Delta;
    }

    void Score()
    {
        hasScored = true;
        this.Say("+1");
        game.AddScore(1);
        Sound.Play(Sounds.Pop, 0.6f);
    }
}

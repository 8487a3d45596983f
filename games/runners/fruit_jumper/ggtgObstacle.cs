namespace Whale.Runners.FruitJumper;

/// <summary>Flies straight across the screen, and is worth a point when it is past the fruit.</summary>
public sealed class ggtgObstacle : Component
{
    /// <summary>From the fruit, before it counts as past.</summary>
    const float minPassDistance = 1;

    /// <summary>Degrees a second.</summary>
    const float rotationSpeed = 180;

    /// <summary>Units a second, and 1 to the right or -1 to the left.</summary>
    public float moveSpeed, moveDirection;

    public ggtgGameManager game;

    bool hasScored;

    protected override void OnStart() => this.OnLeaveView(Node.Destroy);

    protected override void OnUpdate()
    {
        if (!game.IsPlaying) return;
        Node.Position2D += new Vector2(moveDirection * moveSpeed * Time.Delta, 0);
        Node.Angle += rotationSpeed * Time.Delta;
        if (!hasScored && (Node.Position2D.X - game.currentFruit!.Node.Position2D.X) * moveDirection > minPassDistance) Score();
    }

    void Score()
    {
        hasScored = true;
        this.Say("+1");
        game.AddScore(1);
        Sound.Play(Sounds.Pop, 0.6f);
    }
}

namespace Whale.TapGames.FruitCatch;

/// <summary>A fruit or a bomb. It falls at a constant speed until it is caught or leaves the window.</summary>
public sealed class CfFruit : Component
{
    // The area in which fruit bounces off the monster's cheeks, relative to the monster's position.
    const float CheekHalfWidth = 1.45f;
    const float CheekTop = 0.15f;
    const float CheekBottom = -0.9f;

    /// <summary>Sideways speed of a fruit that has bounced off the monster, in units per second.</summary>
    const float BounceSpeed = 5;

    /// <summary>Points for catching the fruit. A bomb gives none.</summary>
    public int scoreValue = 10;

    /// <summary>Units per second. <see cref="CfGameManager"/> sets a random speed for each object.</summary>
    public float fallSpeed;

    public bool isBomb;

    /// <summary>The monster that the child moves to catch the fruit.</summary>
    public Node catcher;

    bool hasBounced;

    protected override void OnStart()
    {
        Node.Get<Body2D>()!.Velocity = new(0, -fallSpeed);
        this.OnLeaveView(Node.Destroy);

        // The fruit rocks from side to side.
        Node.LocalAngle = -12;
        this.TurnBy(24, 0.6f).Ease(Ease.InOut).PingPong().Repeat();
    }

    /// <summary>Lets a fruit that just misses the mouth bounce off the cheek, so that the child sees the miss.</summary>
    protected override void OnUpdate()
    {
        if (hasBounced) return;
        var offset = Node.Position2D - catcher.Position2D;
        // Fruit in the middle never gets this low, because the mouth catches it first.
        var hasHitCheek = MathF.Abs(offset.X) <= CheekHalfWidth && offset.Y is >= CheekBottom and <= CheekTop;
        if (!hasHitCheek) return;
        hasBounced = true;
        Node.Get<Body2D>()!.Velocity = new(MathF.CopySign(BounceSpeed, offset.X), -fallSpeed);
    }
}

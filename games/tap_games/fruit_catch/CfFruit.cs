namespace Whale.TapGames.FruitCatch;

/// <summary>Falls evenly, until it is caught or gone.</summary>
public sealed class CfFruit : Component
{
    public const int scoreValue = 10;

    /// <summary>Where it meets the monster beside and below the mouth: from the middle of both to each side, and up and down.</summary>
    const float Cheek = 1.45f, UnderMouth = 0.15f, Feet = -0.9f;

    /// <summary>Units a second.</summary>
    const float AsideSpeed = 5;

    public float fallSpeed = 3;
    public bool isBomb;
    public Node monster;

    bool hasBounced;

    protected override void OnStart()
    {
        Node.Get<Body2D>()!.Velocity = new(0, -fallSpeed);
        this.OnLeaveView(Node.Destroy);
        Node.Angle = -12;
        this.TurnBy(24, 0.6f).Ease(Ease.InOut).PingPong().Repeat();
    }

    /// <summary>What misses the mouth by little bounces off the cheek, so that it is seen to be missed.</summary>
    protected override void OnUpdate()
    {
        var position = Node.Position2D - monster.Position2D;
        if (hasBounced || position.Y is > UnderMouth or < Feet || MathF.Abs(position.X) > Cheek) return;
        hasBounced = true;
        Node.Get<Body2D>()!.Velocity = new(MathF.CopySign(AsideSpeed, position.X), -fallSpeed);
    }
}

namespace Whale.TapGames.FruitCatch;

/// <summary>A fruit or a bomb. It falls at a constant speed until it is caught or leaves the window.</summary>
public sealed class CfFruit : Component
{
    public const int scoreValue = 10;

    /// <summary>Half-width, top and bottom of the area in which fruit bounces off the monster.</summary>
    const float Cheek = 1.45f, UnderMouth = 0.15f, Feet = -0.9f;

    /// <summary>Units per second.</summary>
    const float AsideSpeed = 5;

    public float fallSpeed = 3;
    public bool isBomb;
    public Node monster;

    bool hasBounced;

    protected override void OnStart()
    {
        Node.Get<Body2D>()!.Velocity = new(0, -fallSpeed);
        this.OnLeaveView(Node.Destroy);
        Node.LocalAngle = -12;
        this.TurnBy(24, 0.6f).Ease(Ease.InOut).PingPong().Repeat();
    }

    /// <summary>Lets a fruit that just misses the mouth bounce off the cheek, so that the child sees the miss.</summary>
    protected override void OnUpdate()
    {
        var position = Node.Position2D - monster.Position2D;
        if (hasBounced || position.Y is > UnderMouth or < Feet || MathF.Abs(position.X) > Cheek) return;
        hasBounced = true;
        Node.Get<Body2D>()!.Velocity = new(MathF.CopySign(AsideSpeed, position.X), -fallSpeed);
    }
}

namespace Whale.TapGames.FruitCatch;

/// <summary>Falls evenly, until it is caught or gone.</summary>
public sealed class CfFruit : Component
{
    public const int scoreValue = 10;

    public float fallSpeed = 3;
    public bool isBomb;

    protected override void OnStart()
    {
        Node.Get<Body2D>()!.Velocity = new(0, -fallSpeed);
        this.OnLeaveView(Node.Destroy);
        Node.Angle = -12;
        this.TurnBy(24, 0.6f).Ease(Ease.InOut).Swing().Repeat();
    }
}

namespace Whale.TapGames.ProtectCat;

/// <summary>
/// A fruit that falls at a constant speed. When the umbrella or another fruit knocks it away, it flies for a second at most and then falls
/// again.
/// </summary>
public sealed class Fruit : Component
{
    const float FlightSeconds = 1;

    /// <summary>Speed of the fall, in units per second.</summary>
    public float speed;

    Body2D Body => Node.Get<Body2D>()!;

    protected override void OnStart()
    {
        this.OnLeaveView(Node.Destroy);
        // Another fruit can stop this one or push it up at any time, so the fall begins again and again.
        Every(FlightSeconds, Fall, firstDelay: 0);
    }

    /// <summary>Changes only the vertical speed, so that a fruit that was knocked away keeps moving sideways.</summary>
    void Fall() => Body.Velocity = Body.Velocity with { Y = -speed };

    public void KnockAway(Vector2 impulse)
    {
        Body.Velocity = default;
        Body.AddImpulse(impulse);
        // A fruit that flies to the right turns clockwise.
        var degrees = impulse.X > 0 ? -360 : 360;
        Node.FindChild("Look")!.TurnBy(degrees, FlightSeconds);
        Cancel(Fall);
        Every(FlightSeconds, Fall);
    }
}

namespace Whale.TapGames.ProtectCat;

/// <summary>A fruit that falls at a constant speed. When the umbrella knocks it away, it flies for a second and then falls again.</summary>
public sealed class Obstacle : Component
{
    const float FlightSeconds = 1;

    /// <summary>Units per second.</summary>
    const float FastestFlight = 5;

    public float speed;

    Body2D Body => Node.Get<Body2D>()!;

    protected override void OnStart()
    {
        this.OnLeaveView(Node.Destroy);
        Fall();
    }

    void Fall() => Body.Velocity = Body.Velocity with { Y = -speed };

    public void KnockAway(Vector2 impulse)
    {
        Body.Velocity = default;
        Body.AddImpulse(impulse);
        if (Body.Velocity.Length() > FastestFlight) Body.Velocity *= FastestFlight / Body.Velocity.Length();
        Node.FindChild("Look")!.TurnBy(impulse.X > 0 ? -360 : 360, FlightSeconds);
        Cancel(Fall);
        After(FlightSeconds, Fall);
    }
}

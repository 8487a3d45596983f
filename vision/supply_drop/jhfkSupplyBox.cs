namespace Whale.Vision.SupplyDrop;

/// <summary>Falls until it lands on a runway, hits one from the side or sinks into the sea. It counts once.</summary>
public sealed class jhfkSupplyBox : Component
{
    /// <summary>Its middle is so low when it floats.</summary>
    const float Floating = -3.1f;

    /// <summary>Units a second, down and away from a ship.</summary>
    const float SinkingSpeed = 0.6f, DriftSpeed = 2.5f;

    const float SecondsAfterMiss = 0.9f;

    /// <summary>It grows from one size to the other, so much in a second.</summary>
    const float startScale = 0.3f, endScale = 1, scaleSpeed = 2;

    public jhfkGameManager game;

    bool hasScored;

    protected override void OnCreate() => Node.Zoom = startScale;

    protected override void OnUpdate()
    {
        if (Node.Zoom < endScale) Node.Zoom = MathF.Min(endScale, Node.Zoom + scaleSpeed * Time.Delta);
        if (hasScored || Node.Position.Y > Floating) return;
        Node.Position2D = Node.Position2D with { Y = Floating };
        Miss();
    }

    protected override void OnTouch(Contact contact)
    {
        if (hasScored) return;
        if (contact.Node.Name == jhfkRunway.Body) Miss();
        else if (contact.Node.Name == jhfkRunway.Zone) Land(contact.Node.GetAbove<jhfkRunway>()!);
    }

    /// <summary>Rides along, so that one sees which runway has its box. A second one is of no use there, and soon gone.</summary>
    void Land(jhfkRunway runway)
    {
        Stop(new(-jhfkRunway.moveSpeed, 0));
        if (runway.IsServed)
        {
            Sound.Play(Sounds.Knock);
            Node.DestroyAfter(0.5f);
            return;
        }
        runway.IsServed = true;
        this.OnLeaveView(Node.Destroy);
        this.Accept();
        game.OnHitRunway();
    }

    /// <summary>Drifts off from the ship that it has missed, so that nobody thinks it has landed there.</summary>
    void Miss()
    {
        var place = Node.Position.X;
        var ship = World.FindAll<jhfkRunway>().ConvertAll(ship => ship.Node.Position.X).MinBy(ship => MathF.Abs(ship - place));
        Stop(new(MathF.Sign(place - ship) * DriftSpeed - jhfkRunway.moveSpeed, -SinkingSpeed));
        Node.DestroyAfter(SecondsAfterMiss);
        this.Refuse();
        game.OnMissRunway();
    }

    void Stop(Vector2 drift)
    {
        hasScored = true;
        var body = Node.Get<Body2D>()!;
        (body.GravityScale, body.Velocity) = (0, drift);
    }
}

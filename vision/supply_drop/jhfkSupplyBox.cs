namespace Whale.Vision.SupplyDrop;

/// <summary>A box that falls until it lands on a ship, hits a ship from the side or drops into the sea.</summary>
public sealed class jhfkSupplyBox : Component
{
    /// <summary>Height of the box's middle when it floats in the sea.</summary>
    const float Floating = -3.1f;

    /// <summary>Speed at which a missed box sinks, in units per second.</summary>
    const float SinkingSpeed = 0.6f;

    /// <summary>Speed at which a missed box drifts away from the nearest ship, in units per second.</summary>
    const float DriftSpeed = 2.5f;

    const float SecondsAfterMiss = 0.9f;

    /// <summary>Height of a landed box's centre above the centre of the landing zone.</summary>
    const float Standing = 0.48f;

    /// <summary>A box only lands if its centre is at least this far above the deck. A lower box hits the side of the ship.</summary>
    const float TooLow = 0.1f;

    /// <summary>Half the width of a box.</summary>
    const float HalfWidth = 0.35f;

    /// <summary>Scale of a box when it is dropped, its final scale, and its growth per second.</summary>
    const float startScale = 0.3f, endScale = 1, scaleSpeed = 2;

    public jhfkGameManager game;

    bool hasScored;

    public bool IsFalling => !hasScored;

    protected override void OnCreate() => Node.UniformScale = startScale;

    protected override void OnUpdate()
    {
        if (Node.UniformScale < endScale) Node.UniformScale = MathF.Min(endScale, Node.UniformScale + scaleSpeed * Time.Delta);
        if (hasScored || Node.Position.Y > Floating) return;
        Node.Position2D = Node.Position2D with { Y = Floating };
        Miss();
    }

    protected override void OnContactStart(Contact contact)
    {
        if (hasScored) return;
        var (name, height) = (contact.OtherNode.Name, Node.Position.Y - contact.OtherNode.Position.Y);
        if (name == jhfkRunway.Body || name == jhfkRunway.Zone && height < TooLow) Miss();
        else if (name == jhfkRunway.Zone) Land(contact.OtherNode);
    }

    /// <summary>Puts the box onto the ship's deck.</summary>
    void Land(Node zone)
    {
        var runway = zone.GetInParents<jhfkRunway>()!;
        var room = zone.Get<BoxCollider2D>()!.Size.X / 2 * runway.Node.UniformScale - HalfWidth;
        Node.Position2D = zone.Position2D + new Vector2(Math.Clamp(Node.Position.X - zone.Position.X, -room, room), Standing);
        Stop(new(-jhfkRunway.moveSpeed, 0));
        if (runway.IsServed)
        {
            Sound.Play(Sounds.Knock);
            Node.DestroyAfter(0.5f);
            return;
        }
        runway.IsServed = true;
        this.OnLeaveView(Node.Destroy);
        this.MarkCorrect();
        game.OnHitRunway();
    }

    /// <summary>Counts a miss. The box drifts away from the nearest ship, so that nobody thinks it has landed there.</summary>
    void Miss()
    {
        var x = Node.Position.X;
        var ship = World.FindAll<jhfkRunway>().ConvertAll(ship => ship.Node.Position.X).MinBy(ship => MathF.Abs(ship - x));
        Stop(new(MathF.Sign(x - ship) * DriftSpeed - jhfkRunway.moveSpeed, -SinkingSpeed));
        Node.DestroyAfter(SecondsAfterMiss);
        this.MarkWrong();
        game.OnMissRunway();
    }

    void Stop(Vector2 drift)
    {
        hasScored = true;
        var body = Node.Get<Body2D>()!;
        (body.GravityScale, body.Velocity) = (0, drift);
    }
}

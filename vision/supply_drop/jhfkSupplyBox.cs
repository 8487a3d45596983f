namespace Whale.Vision.SupplyDrop;

/// <summary>A box that falls until it lands on a ship, hits a ship from the side or drops into the sea.</summary>
public sealed class jhfkSupplyBox : Component
{
    /// <summary>Scale of a box when it is dropped.</summary>
    const float startScale = 0.3f;

    const float endScale = 1;

    /// <summary>Growth of a box's scale per second.</summary>
    const float scaleSpeed = 2;

    /// <summary>Half the width of the visible box, which is narrower than its picture.</summary>
    const float HalfWidth = 0.35f;

    /// <summary>Vertical position of the box's centre when it floats in the sea.</summary>
    const float FloatingY = -3.1f;

    /// <summary>Speed at which a missed box sinks, in units per second.</summary>
    const float SinkingSpeed = 0.6f;

    /// <summary>Speed at which a missed box drifts away from the nearest ship, in units per second.</summary>
    const float DriftSpeed = 2.5f;

    /// <summary>A missed box stays visible for this many seconds.</summary>
    const float SecondsAfterMiss = 0.9f;

    /// <summary>Height of a landed box's centre above the centre of the landing zone.</summary>
    const float LandedOffsetY = 0.48f;

    /// <summary>A box only lands if its centre is at least this far above the deck. A lower box hits the side of the ship.</summary>
    const float MinLandingOffsetY = 0.1f;

    public jhfkGameManager game;

    /// <summary>Whether the box has already landed or missed. Despite its name, it is also true after a miss.</summary>
    bool hasScored;

    public bool IsFalling => !hasScored;

    protected override void OnCreate() => Node.UniformScale = startScale;

    protected override void OnUpdate()
    {
        if (Node.UniformScale < endScale) Node.UniformScale = MathF.Min(endScale, Node.UniformScale + scaleSpeed * Time.Delta);
        if (hasScored || Node.Position.Y > FloatingY) return;
        Node.Position2D = Node.Position2D with { Y = FloatingY };
        Miss();
    }

    protected override void OnContactStart(Contact contact)
    {
        if (hasScored) return;
        var other = contact.OtherNode;
        if (other.Name == jhfkRunway.BodyName)
        {
            Miss();
        }
        else if (other.Name == jhfkRunway.ZoneName)
        {
            var offsetY = Node.Position.Y - other.Position.Y;
            if (offsetY < MinLandingOffsetY) Miss();
            else Land(other);
        }
    }

    /// <summary>Puts the box onto the ship's deck.</summary>
    void Land(Node landingZone)
    {
        var ship = landingZone.GetInParents<jhfkRunway>()!;
        // The whole box stands on the deck, even if only its middle has hit it.
        var maxOffsetX = landingZone.Get<BoxCollider2D>()!.Size.X / 2 * ship.Node.UniformScale - HalfWidth;
        var offsetX = Math.Clamp(Node.Position.X - landingZone.Position.X, -maxOffsetX, maxOffsetX);
        Node.Position2D = landingZone.Position2D + new Vector2(offsetX, LandedOffsetY);
        EndFall(velocity: new(-jhfkRunway.moveSpeed, 0));
        this.OnLeaveView(Node.Destroy);
        this.MarkCorrect();
        game.OnHitRunway();
    }

    /// <summary>Counts a miss. The box drifts away from the nearest ship, so that nobody thinks it has landed there.</summary>
    void Miss()
    {
        var x = Node.Position.X;
        var nearestShip = World.FindAll<jhfkRunway>().MinBy(ship => MathF.Abs(ship.Node.Position.X - x))!;
        var driftDirection = MathF.Sign(x - nearestShip.Node.Position.X);
        EndFall(velocity: new(driftDirection * DriftSpeed - jhfkRunway.moveSpeed, -SinkingSpeed));
        Node.DestroyAfter(SecondsAfterMiss);
        this.MarkWrong();
        game.OnMissRunway();
    }

    /// <summary>Ends the fall. The box then moves with this velocity.</summary>
    void EndFall(Vector2 velocity)
    {
        hasScored = true;
        var body = Node.Get<Body2D>()!;
        body.GravityScale = 0;
        body.Velocity = velocity;
    }
}

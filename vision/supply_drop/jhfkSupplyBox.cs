namespace Whale.Vision.SupplyDrop;

/// <summary>A box that falls until it lands on a ship, hits a ship from the side or drops into the sea.</summary>
public sealed class jhfkSupplyBox : Component
{
    /// <summary>Half the width of the visible box, which is narrower than its picture, at a scale of 1.</summary>
    const float HalfWidth = 0.35f;

    /// <summary>Vertical position of the box's centre when it floats in the sea.</summary>
    const float FloatingY = -3.1f;

    /// <summary>Speed at which a missed box sinks, in units per second.</summary>
    const float SinkingSpeed = 0.6f;

    /// <summary>Speed at which a missed box drifts away from the nearest ship, in units per second.</summary>
    const float DriftSpeed = 2.5f;

    /// <summary>A missed box stays visible for this many seconds.</summary>
    const float SecondsAfterMiss = 0.9f;

    /// <summary>Height of a landed box's centre above the centre of the landing zone, at a scale of 1.</summary>
    const float LandedOffsetY = 0.48f;

    /// <summary>
    /// A box lands if its lower edge was still above the middle of the landing zone this many seconds ago. Otherwise, it hits the side of
    /// the ship. This is nearly a step of physics (0.02 s), because a contact is reported only after the step.
    /// </summary>
    const float MaxSecondsBelowDeck = 0.0173f;

    public jhfkGameManager game;

    /// <summary>Whether the box has already landed or missed. Despite its name, it is also true after a miss.</summary>
    bool hasScored;

    public bool IsFalling => !hasScored;

    jhfkPlaneController Plane => game.planeController;

    protected override void OnCreate() => Node.UniformScale = Plane.startScale;

    protected override void OnUpdate()
    {
        if (hasScored) return;
        if (Node.UniformScale < Plane.endScale) Grow();
        if (Node.Position.Y > FloatingY) return;
        Node.Position2D = Node.Position2D with { Y = FloatingY };
        Miss();
    }

    void Grow() => Node.UniformScale = MathF.Min(Plane.endScale, Node.UniformScale + Plane.scaleSpeed * Time.Delta);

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
            if (ComesFromAbove(other)) Land(other);
            else Miss();
        }
    }

    bool ComesFromAbove(Node landingZone)
    {
        var height = Node.Get<BoxCollider2D>()!.Size.Y * Node.UniformScale;
        var bottomY = Node.Position.Y - height / 2;
        var previousBottomY = bottomY - Node.Get<Body2D>()!.Velocity.Y * MaxSecondsBelowDeck;
        return previousBottomY >= landingZone.Position.Y;
    }

    /// <summary>Puts the box onto the ship's deck.</summary>
    void Land(Node landingZone)
    {
        hasScored = true;
        Node.Get<Body2D>()!.IsEnabled = false;
        var scale = Plane.endScale;
        Node.UniformScale = scale;

        var ship = landingZone.GetInParents<jhfkRunway>()!;
        // The whole box stands on the deck, even if only its middle has hit it.
        var deckHalfWidth = landingZone.Get<BoxCollider2D>()!.Size.X / 2 * ship.Node.UniformScale;
        var maxOffsetX = MathF.Max(0, deckHalfWidth - HalfWidth * scale);
        var offsetX = Math.Clamp(Node.Position.X - landingZone.Position.X, -maxOffsetX, maxOffsetX);
        Node.Position2D = landingZone.Position2D + new Vector2(offsetX, LandedOffsetY * scale);
        Node.SetParent(ship.Node); // The box moves with the ship.
        this.MarkCorrect();
        game.OnHitRunway();
    }

    /// <summary>Counts a miss. The box drifts away from the nearest ship, so that nobody thinks it has landed there.</summary>
    void Miss()
    {
        hasScored = true;
        var x = Node.Position.X;
        var nearestShip = World.FindAll<jhfkRunway>().MinBy(ship => MathF.Abs(ship.Node.Position.X - x));
        var driftDirection = nearestShip ? MathF.Sign(x - nearestShip.Node.Position.X) : 0;
        var body = Node.Get<Body2D>()!;
        body.GravityScale = 0;
        body.Velocity = new(driftDirection * DriftSpeed - game.runwaySpawner.moveSpeed, -SinkingSpeed);
        Node.DestroyAfter(SecondsAfterMiss);
        this.MarkWrong();
        game.OnMissRunway();
    }
}

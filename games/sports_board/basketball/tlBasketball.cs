namespace Whale.SportsBoard.Basketball;

/// <summary>A thrown ball. It reports once whether it has scored or missed, and is removed a little later.</summary>
public sealed class tlBasketball : Component
{
    /// <summary>Seconds that a ball takes to fall through the net.</summary>
    public const float FallSeconds = 0.4f;

    /// <summary>A ball below this y has missed.</summary>
    const float LowestY = -10;

    /// <summary>Weaker impulses make no sound.</summary>
    const float MinAudibleImpulse = 1.5f;

    /// <summary>Seconds until a stuck ball is removed.</summary>
    public float lifeTime = 5;

    /// <summary>Impulse that pushes the ball away from whatever it hits, in addition to its bounce.</summary>
    public float bounceForce = 0.5f;

    public Body2D body;

    tlGameManager game = null!;
    bool hasMissed;

    public bool HasScored { get; private set; }

    public void Launch(tlGameManager game, Vector2 velocity)
    {
        this.game = game;
        body.Velocity = velocity;
        body.AngularVelocity = Random.Range(-360f, 360f);
        Node.DestroyAfter(lifeTime); // A ball that scores or misses is usually removed earlier.
    }

    protected override void OnUpdate()
    {
        if (Node.Position2D.Y < LowestY) Miss();
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!contact.IsSolid) return;
        body.AddImpulse(new Vector2(contact.Normal.X, contact.Normal.Y) * bounceForce);
        var isGround = contact.OtherNode.Tag == tlGameManager.GroundTag;
        if (contact.Impulse > MinAudibleImpulse) Sound.Play(isGround ? Sounds.Dribble : Sounds.Goalpost);
        if (isGround) Miss();
    }

    /// <summary>Pulls the ball into the hoop and lets it fall through the net.</summary>
    public void Score(Vector2 ring)
    {
        if (HasScored || hasMissed) return;
        HasScored = true;
        body.Type = BodyType.Kinematic;
        const float secondsToRing = 0.1f;
        var belowNet = ring - new Vector2(0, 1.7f);
        Node.MoveToLocal(ring, secondsToRing).Ease(Ease.Linear)
            .ThenStart(Node.MoveToLocal(belowNet, FallSeconds - secondsToRing))
            .Then(() => body.Type = BodyType.Dynamic);
        game.OnBasketballScored();
        Node.DestroyAfter(1);
    }

    void Miss()
    {
        if (HasScored || hasMissed) return;
        hasMissed = true;
        game.OnBasketballMissed();
        Node.DestroyAfter(2);
    }
}

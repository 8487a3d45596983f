namespace Whale.TapGames.TapBird;

/// <summary>Flies forward, and flaps its wings at each tap. The first tap only starts the flight.</summary>
public sealed class Bird : Component
{
    /// <summary>Vertical position above which the bird can't climb.</summary>
    const float CeilingY = 4.4f;

    /// <summary>Units per second.</summary>
    const float MaxFallSpeed = 1.1f;

    /// <summary>Shortest time between two flaps, in seconds.</summary>
    public float jumpCooldown = 0.1f;

    /// <summary>
    /// Force with which a flap pushes the bird up. It acts only during the next step of the physics simulation. Twice the default lifts the
    /// bird by almost the height of a gap, which is too much for most children.
    /// </summary>
    public float flyForce = 200;

    public GameControl game;
    public Node wing;

    double lastJumpTime;

    Body2D Body => Node.Get<Body2D>()!;

    /// <summary>Puts the bird back at its starting position, and makes it hover there.</summary>
    public void ResetBird()
    {
        Body.Type = BodyType.Kinematic;
        this.StopTweens();
        Node.Position2D = game.birdStartPosition;
        Node.LocalAngle = 0;
        this.MoveBy(new(0, 0.3f), 0.6f).Ease(Ease.InOut).PingPong().Repeat();
        Flap();
    }

    protected override void OnUpdate()
    {
        if (!game.IsPlaying) return;
        if (World.Pointer.WasTapOrSpacePressed) Tap();
        if (!game.gameStarted) return; // The bird hovers until the first tap.

        var maxClimbSpeed = Node.Position2D.Y > CeilingY ? 0 : float.MaxValue;
        var climbSpeed = Math.Clamp(Body.Velocity.Y, -MaxFallSpeed, maxClimbSpeed);
        Body.Velocity = new(game.scrollSpeed, climbSpeed);
        // The faster the bird climbs or falls, the more it tilts.
        Node.LocalAngle = Math.Clamp(Body.Velocity.Y * 8, -30, 25);
    }

    void Tap()
    {
        if (!game.gameStarted) SetOff();
        else if (Time.Now - lastJumpTime >= jumpCooldown) Jump();
    }

    void SetOff()
    {
        this.StopTweens();
        Body.Type = BodyType.Dynamic;
        game.startGame();
    }

    void Jump()
    {
        lastJumpTime = Time.Now;
        Body.Velocity = new(game.scrollSpeed, 0);
        Body.AddForce(new(0, flyForce));
        Flap();
        Sound.Play(Sounds.Jump, 0.6f);
    }

    void Flap()
    {
        wing.StopTweens();
        wing.LocalAngle = 0;
        wing.TurnBy(-50, 0.1f).PingPong().Repeat(2);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!game.gameStarted) return;
        // Pencils and the ground are solid. Gaps and stars are triggers.
        if (contact.IsSolid) Die();
        else Score(contact.OtherNode);
    }

    /// <summary>Counts a point when the bird flies through a gap or touches a star.</summary>
    void Score(Node gapOrStar)
    {
        game.BirdScored();
        var star = gapOrStar.Get<Pipe>(); // Despite its name, this is the component of a star. The obstacles are pencils.
        if (star) star.Vanish();
    }

    void Die()
    {
        Body.Velocity = default;
        Sound.Play(Sounds.Hit);
        this.ShowBurst(look: BurstLook.Puff);
        this.TurnTo(-150, 0.7f); // Tips forwards, even if the bird points up.
        game.BirdDied();
    }
}
